#pragma once

#include "app/samples/server/SampleServer.h"

namespace Quib {

// A gateway before the server that from now on loses what it answers to one path: the game gets a 200 and no word more.
inline void LoseAnswers(Samples::SampleServer& server, const std::string& path) {
  server.Content().Through([&server, path](const LoopbackServer::Request& request, const LoopbackServer::Answer& page) {
    const auto world = server.World();  // the server answers one call at a time
    LoopbackServer::Page answer = page(request);
    answer.Headers.push_back("X-Server-Time: " + std::to_string(server.Time()));
    return request.Target == path ? LoopbackServer::Page() : answer;
  });
}

}  // namespace Quib
