#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace Engine {

// Returns the real address of a request: the target of WebRequest::Route, or the address itself. Without such a route,
// it is empty if a test's server answers instead or the program is headless.
std::optional<std::string> RealAddress(const std::string& url, bool hasServer);
bool IsLocalAddress(const std::string& url);  // true if the address is on this machine
bool HasLocalRoute();                         // true if WebRequest::Route redirects to this machine

// Closes the connection if the other machine hasn't responded for `seconds`. After `keepAliveAfter` idle seconds the
// system sends keep-alive probes, which an idle but living peer acknowledges. 0: no probes; only sent data has to be
// acknowledged.
void SetPeerTimeout(int socket, int32_t seconds, int32_t keepAliveAfter = 0);

}  // namespace Engine
