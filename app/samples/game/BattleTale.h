#pragma once

#include <functional>
#include <iosfwd>
#include <string>

namespace Engine {
struct Application;
}

namespace Quib {

// The battle that `begin` leads to: tells it turn by turn, and what it brings.
void TellFight(Engine::Application& app, const std::function<void()>& begin, std::ostream& out);
// The same of a mode, for a player who is at home. He comes back.
void TellBattle(Engine::Application& app, const std::string& mode, std::ostream& out);

}  // namespace Quib
