#pragma once

#include "app/samples/server/SampleServer.h"

namespace Quib {

// From now on loses all responses to one path, as a gateway might: the game gets status 200 and an empty body.
inline void LoseResponses(Samples::SampleServer& server, const std::string& path) {
  server.Content().Through(
      [&server, path](const LoopbackServer::Request& request, const LoopbackServer::Responder& page) {
        const auto world = server.World();  // the server answers one call at a time
        LoopbackServer::Page response = page(request);
        response.Headers.push_back("X-Server-Time: " + std::to_string(server.Time()));
        return request.Target == path ? LoopbackServer::Page() : response;
      });
}

}  // namespace Quib
