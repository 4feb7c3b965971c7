#pragma once

#include "tests/support/KilledGame.h"
#include "tests/support/PlayedModes.h"

namespace Quib {

// Kills a game during a battle, before the player's first move:
//   [[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new KilledGame(&KilledFighter::Play));
//   KilledFighter::FightAndKill(*this, "arena", "/arena/v2/startBattle");
struct KilledFighter {
  static void Play(const std::string& folder, const std::string& server) {
    PlayedGame game;
    game.Start(folder, server);
    if (!game.GoHome()) return;
    UnseenBattle::Decide = [](const auto&) -> std::optional<UnseenBattle::Decision> {
      while (true) usleep(1000);
    };
    ModePlayer::Begin(getenv("GAME_MODE"));
    while (true) game.App->Frame();
  }
  static void FightAndKill(const StartedGame& game, const char* mode, const std::string& startPath) {
    setenv("GAME_MODE", mode, 1);
    const int32_t starts = game.Server.Count(startPath);
    KilledGame::PlayAndKill(game.Folder.Path, game.Server, 100'000,
                            [&] { return game.Server.Count(startPath) > starts; });
  }
};

}  // namespace Quib
