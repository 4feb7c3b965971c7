#pragma once

#include <string>
#include <vector>

#include "engine/assets/DataAsset.h"

namespace Quib {

namespace Client {
class Request;
}

// Where in the tutorial a call is made: the key of a step, and its moment. Between steps it is where he was last.
struct TutorialPlace {
  int32_t StepKey = 0, Substep = 0;
  void Update();
};

// An answer of the server that was recorded for the tutorial.
struct StoredTutorialRequest {
  int32_t TutorialStepKey = 0, TutorialSubstep = 0;  // where it was recorded
  int32_t PathHash = 0, DataHash = 0;                // of the request
  int32_t RequestBytesIndex = -1;                    // of the answer's body
  int64_t ServerTime = 0;                            // Unix milliseconds
  RECORD(StoredTutorialRequest)
};
struct RequestByteArray {
  Engine::Bytes requestBytes;  // as the server has sent them
  RECORD(RequestByteArray)
};

// What was recorded: each call with its answer, each body once.
struct TutorialRequestData {
  std::string AccountId;                                  // of whose account the answers speak
  std::vector<RequestByteArray> RequestBytesList = {{}};  // the first one: no body
  std::vector<StoredTutorialRequest> TutorialRequests;    // as they came

  void AddNewRequest(const Client::Request& request, int32_t responseCode, const Engine::Bytes& body);
  void RemoveRequestAt(size_t index);                // and its body, if nobody else has it
  int32_t GetBytesIndex(const Engine::Bytes& body);  // adds a new one
  static bool SameData(const Engine::Bytes& a, const Engine::Bytes& b) { return a == b; }
  RECORD(TutorialRequestData)

  TutorialPlace Place;  // of the last one
};

// Which call is behind a hash, for developers who read a recording.
struct RequestHashInfo {
  int32_t Hash = 0;
  std::string Description;
  RECORD(RequestHashInfo)
};
struct RequestHashInfoDataAsset : Engine::DataAsset {
  std::vector<RequestHashInfo> HashInfoList;
  DESCRIBED(RequestHashInfoDataAsset)
};

}  // namespace Quib
