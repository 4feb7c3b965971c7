#pragma once

#include <iosfwd>
#include <string>

namespace Engine {
struct Application;
}

namespace Quib {

// A player who is at home fights a battle of that mode: tells it turn by turn, and what it brings.
void TellBattle(Engine::Application& app, const std::string& mode, std::ostream& out);

}  // namespace Quib
