#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace Engine {

// Where an address really leads: where WebRequest::Route sends it, or itself; none: a test's server stands for it, or
// nothing at all.
std::optional<std::string> RealAddress(const std::string& url, bool hasServer);
bool IsHere(const std::string& url);  // it names this machine itself
bool IsServerHere();                  // some addresses lead there

// Breaks the connection once the machine at its other end has been silent for so long after something was sent to it.
// If nothing is, the system asks it after so many quiet seconds, so one that has only nothing to tell isn't silent.
void EndWhenSilent(int socket, int32_t seconds, int32_t asksAfter);

}  // namespace Engine
