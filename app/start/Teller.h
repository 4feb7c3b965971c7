#pragma once

#include <iosfwd>
#include <set>
#include <string>

#include "engine/core/Object.h"
#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

struct SceneFinishedLoadMessage;

// The player where nobody sees the game: tells each text when a player could first read it, and says yes to whatever is
// asked on the way.
class Teller : public Engine::Object {
 public:
  explicit Teller(std::ostream& out, GameState end = GameState::Home);

  bool PlayFrame();  // true: the game has come to its end state, and the loading screen is gone
  void Look();

 private:
  void Listen();
  void Accept();
  void HandleScene(const SceneFinishedLoadMessage& message);

  std::ostream& _out;
  const GameState _end;
  std::set<std::string> _read;
  double _nextTap = 0, _endsAt;
};

}  // namespace Quib
