#pragma once

#include <iosfwd>
#include <set>
#include <string>

#include "engine/core/Object.h"
#include "source/Game/Scenes/SceneFinishedLoadMessage.h"

namespace Quib {

// Plays the game without a display: prints each text when a player could first read it, and accepts dialogs.
class TextReporter : public Engine::Object {
 public:
  explicit TextReporter(std::ostream& out, GameState end = GameState::Home);

  bool PlayFrame();  // returns true when the game has reached its end state
  void ReportTexts();
  void ReportAllTexts();  // to be called after PlayFrame has returned true: the loading screen takes time to close

 private:
  void Listen();
  void Accept();
  void HandleScene(const SceneFinishedLoadMessage& message) { _isThere |= message.NewState == _end; }

  std::ostream& _out;
  const GameState _end;
  std::set<std::string> _reportedTexts;
  double _nextTap = 0;
  bool _isThere = false;
};

}  // namespace Quib
