#pragma once

#include <optional>
#include <string>

namespace Engine {

// Where an address really leads: where WebRequest::Route sends it, or itself; none: a test's server stands for it, or
// nothing at all.
std::optional<std::string> RealAddress(const std::string& url, bool hasServer);
bool IsHere(const std::string& url);  // it names this machine itself
bool IsServerHere();                  // some addresses lead there

}  // namespace Engine
