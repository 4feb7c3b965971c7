// All goods of the game in one list, against a server of its own.

#include <iostream>

#include "app/samples/game/GoodsViewModel.h"
#include "app/samples/server/GameStory.h"
#include "engine/Application.h"
#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Scenes/SceneFinishedLoadMessage.h"

static void OpenGoodsAtHome(const Quib::SceneFinishedLoadMessage& message) {
  if (message.NewState == Quib::GameState::Home) Quib::Samples::GoodsViewModel::Open();
}

int main() {
  Engine::Application::AtStart(Engine::StartPhase::Registration, [] {
    Morvent::MessageRouter::AddListener<Quib::SceneFinishedLoadMessage>(&OpenGoodsAtHome);
  });
  try {
    Quib::Samples::TellGame(std::cout, "build/player");
  } catch (const Engine::Error& error) {
    Engine::Log::Error(error.Text());
    return 1;
  }
}
