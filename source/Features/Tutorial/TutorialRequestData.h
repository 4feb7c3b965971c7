#pragma once

#include <string>
#include <vector>

#include "engine/assets/DataAsset.h"

namespace Quib {

namespace Client {
class Request;
}

// The place in the tutorial where a request is made: the key of a step, and the index of its moment. Between steps it
// is the last one.
struct TutorialPlace {
  int32_t StepKey = 0, Substep = 0;
  void Update();
};

// A response of the server that was recorded for the tutorial.
struct StoredTutorialRequest {
  int32_t TutorialStepKey = 0, TutorialSubstep = 0;  // where it was recorded
  int32_t PathHash = 0, DataHash = 0;                // hashes of the request
  int32_t RequestBytesIndex = -1;                    // index of the response's body in RequestBytesList
  int64_t ServerTime = 0;                            // Unix milliseconds
  RECORD(StoredTutorialRequest)
};
struct RequestByteArray {
  Engine::Bytes requestBytes;  // as the server has sent them
  RECORD(RequestByteArray)
};

// The recorded requests with their responses. Equal bodies are stored only once.
struct TutorialRequestData {
  std::string AccountId;                                  // the account for which the responses were recorded
  std::vector<RequestByteArray> RequestBytesList = {{}};  // the first one stands for a response without a body
  std::vector<StoredTutorialRequest> TutorialRequests;    // in the order of their recording

  void AddNewRequest(const Client::Request& request, int32_t responseCode, const Engine::Bytes& body);
  void RemoveRequestAt(size_t index);                // removes its body, too, if no other response has the same one
  int32_t GetBytesIndex(const Engine::Bytes& body);  // adds the body if it is new
  static bool SameData(const Engine::Bytes& a, const Engine::Bytes& b) { return a == b; }
  RECORD(TutorialRequestData)

  TutorialPlace Place;  // of the last recorded request
};

}  // namespace Quib
