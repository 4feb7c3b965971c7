#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace Engine {

// Where an address really leads: where WebRequest::Route sends it, or itself; none: a test's server stands for it, or
// nothing at all.
std::optional<std::string> RealAddress(const std::string& url, bool hasServer);
bool IsHere(const std::string& url);  // it names this machine itself
bool IsServerHere();                  // WebRequest::Route leads some addresses there

// Breaks the connection once the machine at its other end hasn't answered for so many seconds. After `asksAfter` quiet
// ones the system asks it: one that only has nothing to tell answers that. 0: it never asks, and only what was sent has
// to be answered.
void EndWhenSilent(int socket, int32_t seconds, int32_t asksAfter = 0);

}  // namespace Engine
