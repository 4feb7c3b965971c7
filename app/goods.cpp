#include <iostream>

#include "app/samples/game/GoodsViewModel.h"
#include "app/samples/server/GameStory.h"
#include "app/start/OwnFolder.h"
#include "app/start/Program.h"
#include "engine/Application.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Scenes/SceneFinishedLoadMessage.h"

static const char* _help = R"(goods
Starts the game with a sample server inside. In the town it opens a list of everything that a player can own.)";

static void OpenGoodsAtHome(const Quib::SceneFinishedLoadMessage& message) {
  if (message.NewState == Quib::GameState::Home) Quib::Samples::GoodsViewModel::Open();
}

static int Play(const Quib::Arguments&) {
  Engine::Application::AtStart(Engine::StartPhase::Registration, [] {
    Morvent::MessageRouter::AddListener<Quib::SceneFinishedLoadMessage>(&OpenGoodsAtHome);
  });
  return Quib::Samples::DescribeGame(std::cout, Quib::LockFreeFolder("build/player"));
}

int main(int count, char** arguments) { return Quib::RunProgram({_help, &Play}, count, arguments); }
