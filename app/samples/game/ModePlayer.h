#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Quib {

// Starts battles of the game's modes as a player at home would: chooses a stage and a team, and begins.
struct ModePlayer {
  // How a mode gets to the selection of the team, at once or after a response of the server. Each mode registers itself
  // in its own file:
  //   static const ModePlayer::Mode _campaign("campaign", [] { …SelectStage(stage); });
  struct Mode {
    Mode(const std::string& name, void (*select)());
  };
  static std::vector<std::string> Modes();
  static void Begin(const std::string& mode);  // throws an ArgumentError if there is no such mode
  static void ChooseTeam();                    // fills the team that the game asks for, and begins the battle
  static void GiveUp();                        // ends all attempts whose battle hasn't begun yet
  // For a mode that first waits for a response. The returned function gives false once this attempt was given up,
  // another one was begun or the game was left.
  static std::function<bool()> MakeAttemptCheck();

  static inline std::string Stage;              // the id of what to play, such as a stage; "": the mode chooses
  static inline std::vector<std::string> Team;  // characters of the catalogue; empty: the player's first ones
};

}  // namespace Quib
