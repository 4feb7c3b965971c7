#pragma once

#include <functional>
#include <iosfwd>
#include <string>

namespace Engine {
struct Application;
}

namespace Quib {

// Calls `begin` and describes the battle that it starts, turn by turn, with its rewards.
void DescribeFight(Engine::Application& app, const std::function<void()>& begin, std::ostream& out);
// Waits for the home screen, fights a battle of that mode and describes it in the same way. Afterwards the game goes
// back to the screen before the selection of the team.
void DescribeBattle(Engine::Application& app, const std::string& mode, std::ostream& out);

}  // namespace Quib
