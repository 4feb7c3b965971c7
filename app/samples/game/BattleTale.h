#pragma once

#include <functional>
#include <iosfwd>
#include <string>

namespace Engine {
struct Application;
}

namespace Quib {

// Tells the battle that `begin` starts turn by turn, and what it brings.
void TellFight(Engine::Application& app, const std::function<void()>& begin, std::ostream& out);
// Fights a battle of that mode and tells it alike. The player is at home before and after it.
void TellBattle(Engine::Application& app, const std::string& mode, std::ostream& out);

}  // namespace Quib
