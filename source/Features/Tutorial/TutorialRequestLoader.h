#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/core/Any.h"
#include "engine/core/Error.h"

namespace Quib {

namespace Client {
class Request;
}

// A reply of the server that was recorded for the tutorial.
struct StoredTutorialRequest {
  int32_t TutorialStepKey = 0, TutorialSubstep = 0;  // where the answer was recorded
  int32_t PathHash = 0, DataHash = 0;                // of the request
  int32_t RequestBytesIndex = -1;                    // of the reply's body
  int64_t ServerTime = 0;                            // Unix milliseconds
};

// Finds the recorded reply that fits a request best.
class TutorialRequestLoader {
 public:
  std::optional<StoredTutorialRequest> GetStoredRequest(const Client::Request&) {
    Engine::NotBuilt("TutorialRequestLoader::GetStoredRequest");
  }
  const Engine::Bytes& GetStoredRequestBytes(const StoredTutorialRequest&) const {
    Engine::NotBuilt("TutorialRequestLoader::GetStoredRequestBytes");
  }
  const std::string& GetOwner() const { Engine::NotBuilt("TutorialRequestLoader::GetOwner"); }  // who has recorded it
};

}  // namespace Quib
