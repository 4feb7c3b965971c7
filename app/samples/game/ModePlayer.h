#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Quib {

// Plays the modes of the game as a player at home would: chooses a stage and a team, and begins the battle.
struct ModePlayer {
  // How a mode comes to the choice of the team, at once or after an answer of the server. Each mode adds itself from
  // its own file:
  //   static const ModePlayer::Mode _campaign("campaign", [] { …SelectStage(stage); });
  struct Mode {
    Mode(const std::string& name, void (*select)());
  };
  static std::vector<std::string> Modes();
  static void Begin(const std::string& mode);  // ArgumentError: there is no such mode
  static void ChooseTeam();                    // fills the team that the game asks for, and begins
  static void GiveUp();                        // ends attempts that have not come to a team yet
  // For a mode that waits for an answer first: false once this attempt was given up, another one begun or the game
  // left.
  static std::function<bool()> IsStillWanted();

  static inline std::string Stage;              // the stage to fight for; "": the next that is not beaten
  static inline std::vector<std::string> Team;  // characters of the catalogue; none: the first that the player has
};

}  // namespace Quib
