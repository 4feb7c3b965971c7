#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Quib {

// Plays the modes of the game as somebody at home would: chooses what to fight for and a team, and begins.
struct ModePlayer {
  // How a mode comes to the choice of the team, at once or after an answer of the server. Each adds itself from its own
  // file:
  //   static const ModePlayer::Mode _campaign("campaign", [] { …SelectStage(stage); });
  struct Mode {
    Mode(const std::string& name, void (*select)());
  };
  static std::vector<std::string> Modes();
  static void Begin(const std::string& mode);  // ArgumentError: there is no such mode
  static void ChooseTeam();                    // fills the team that he is asked for, and begins
  static void GiveUp();                        // what has not come to a team yet
  // For a mode that waits for an answer first: false once the player has given up, begun another one or left the game.
  static std::function<bool()> IsStillWanted();

  static inline std::string Stage;              // that he fights for; "": the next that he has not beaten
  static inline std::vector<std::string> Team;  // characters of the catalogue; none: the first that he has
};

}  // namespace Quib
