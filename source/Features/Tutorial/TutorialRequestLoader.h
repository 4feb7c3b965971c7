#pragma once

#include <map>
#include <optional>

#include "source/Features/Tutorial/TutorialRequestData.h"

namespace Quib {

// Finds the recorded answer that fits a request best: of the step at which he is, else of those next to it. What one call
// is told never goes back in time.
class TutorialRequestLoader {
 public:
  TutorialRequestLoader();  // with what the tutorial's content brings
  explicit TutorialRequestLoader(TutorialRequestData recording);

  std::optional<StoredTutorialRequest> GetStoredRequest(const Client::Request& request);
  const Engine::Bytes& GetStoredRequestBytes(const StoredTutorialRequest& stored) const;
  const std::string& GetOwner() const { return _recording.AccountId; }  // who has recorded it

  using Found = const StoredTutorialRequest*;  // null: there is none
  Found GetBestRequestResponse(const Client::Request& request);
  Found SearchBestRequest(const Client::Request& request, int32_t step, int32_t substep) const;
  int32_t SearchStepKeyIndex(int32_t key) const;  // of the step with that key, else of the next one

 private:
  using Answers = std::vector<StoredTutorialRequest>;

  TutorialRequestData _recording;
  std::map<int32_t, Answers> _answers;     // by the step's key
  std::vector<int32_t> _stepKeys;          // ascending
  std::map<int32_t, int64_t> _lastServed;  // the time of the last answer, by the hash of the call's path
  TutorialPlace _place;
};

}  // namespace Quib
