#pragma once

#include <iosfwd>
#include <set>
#include <string>

#include "engine/core/Object.h"
#include "source/Game/Scenes/SceneFinishedLoadMessage.h"

namespace Quib {

// The player where nobody sees the game: tells each text when a player could first read it, and says yes to whatever is
// asked on the way.
class Teller : public Engine::Object {
 public:
  explicit Teller(std::ostream& out, GameState end = GameState::Home);

  bool PlayFrame();  // true: the game has come to its end state
  void Look();
  void LookAround();  // once it is there, since the loading screen takes its time to leave

 private:
  void Listen();
  void Accept();
  void HandleScene(const SceneFinishedLoadMessage& message) { _isThere |= message.NewState == _end; }

  std::ostream& _out;
  const GameState _end;
  std::set<std::string> _read;
  double _nextTap = 0;
  bool _isThere = false;
};

}  // namespace Quib
