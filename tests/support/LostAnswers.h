#pragma once

#include "app/samples/server/SampleServer.h"

namespace Quib {

// From now on loses all responses to one path, as a gateway might: the game gets status 200 and an empty body.
inline void LoseAnswers(Samples::SampleServer& server, const std::string& path) {
  server.Content().Through([&server, path](const LoopbackServer::Request& request, const LoopbackServer::Answer& page) {
    const auto world = server.World();  // the server answers one call at a time
    LoopbackServer::Page answer = page(request);
    answer.Headers.push_back("X-Server-Time: " + std::to_string(server.Time()));
    return request.Target == path ? LoopbackServer::Page() : answer;
  });
}

}  // namespace Quib
