#pragma once

#include <map>
#include <optional>

#include "source/Features/Tutorial/TutorialRequestData.h"

namespace Quib {

// Finds the best recorded response to a request: one from the current step, or else from the nearest one. For each
// endpoint the responses never go back in time.
class TutorialRequestLoader {
 public:
  TutorialRequestLoader();  // uses the recording in the tutorial's content
  explicit TutorialRequestLoader(TutorialRequestData recording);

  std::optional<StoredTutorialRequest> GetStoredRequest(const Client::Request& request);
  const Engine::Bytes& GetStoredRequestBytes(const StoredTutorialRequest& stored) const;
  // The account for which the responses were recorded.
  const std::string& GetOwner() const { return _recording.AccountId; }

  using Found = const StoredTutorialRequest*;  // null: there is no response
  Found GetBestRequestResponse(const Client::Request& request);
  Found SearchBestRequest(const Client::Request& request, int32_t step, int32_t substep) const;
  int32_t SearchStepKeyIndex(int32_t key) const;  // index of the step with that key, or of the next later one

 private:
  using Recordings = std::vector<StoredTutorialRequest>;

  TutorialRequestData _recording;
  std::map<int32_t, Recordings> _recordings;  // by the key of the step
  std::vector<int32_t> _stepKeys;             // ascending
  std::map<int32_t, int64_t> _lastServed;     // when the last used response was recorded, by the hash of its endpoint
  TutorialPlace _place;
};

}  // namespace Quib
