#include "source/Features/Tutorial/TutorialRequestLoader.h"

#include <algorithm>
#include <cstdlib>
#include <limits>

#include "source/Features/Tutorial/TutorialModelsContent.h"
#include "source/Features/Tutorial/TutorialRequestManager.h"

namespace Quib {

static TutorialRequestData ShippedRecording() {
  const auto content = TutorialModelsContent::LoadContentFromDisk();
  return content ? content->RequestData : TutorialRequestData();
}

TutorialRequestLoader::TutorialRequestLoader() : TutorialRequestLoader(ShippedRecording()) {}
TutorialRequestLoader::TutorialRequestLoader(TutorialRequestData recording) : _recording(std::move(recording)) {
  for (const StoredTutorialRequest& one : _recording.TutorialRequests) _answers[one.TutorialStepKey].push_back(one);
  for (const auto& [key, answers] : _answers) _stepKeys.push_back(key);
}

std::optional<StoredTutorialRequest> TutorialRequestLoader::GetStoredRequest(const Client::Request& request) {
  const Found found = GetBestRequestResponse(request);
  if (!found) return std::nullopt;
  _lastServed[found->PathHash] = found->ServerTime;
  return *found;
}

const Engine::Bytes& TutorialRequestLoader::GetStoredRequestBytes(const StoredTutorialRequest& stored) const {
  return _recording.RequestBytesList.at(size_t(stored.RequestBytesIndex)).requestBytes;
}

// ---- The search

int32_t TutorialRequestLoader::SearchStepKeyIndex(int32_t key) const {
  return int32_t(std::ranges::lower_bound(_stepKeys, key) - _stepKeys.begin());
}

TutorialRequestLoader::Found TutorialRequestLoader::GetBestRequestResponse(const Client::Request& request) {
  _place.Update();
  const auto index = size_t(SearchStepKeyIndex(_place.StepKey));
  return index < _stepKeys.size() ? SearchBestRequest(request, _stepKeys[index], _place.Substep) : nullptr;
}

// A response to an identical request is preferred, then the nearest moment of the step, then the earlier recording.
// Other steps count only with responses to identical requests.
class BestAnswer {
 public:
  BestAnswer(const Client::Request& request, int32_t step, int32_t substep)
      : PathHash(TutorialRequestManager::GetRequestPathHash(request)),
        _dataHash(TutorialRequestManager::GetRequestDataHash(request)),
        _step(step),
        _substep(substep) {}

  const int32_t PathHash;
  int64_t Earliest = std::numeric_limits<int64_t>::min();
  TutorialRequestLoader::Found Chosen = nullptr;

  void Look(const StoredTutorialRequest& answer) {
    if (answer.PathHash != PathHash || answer.ServerTime < Earliest) return;
    const bool isSame = answer.DataHash == _dataHash;
    const int64_t distance = answer.TutorialStepKey == _step ? std::abs(int64_t(answer.TutorialSubstep) - _substep)
                                                             : std::numeric_limits<int32_t>::max();
    const bool isNearer = distance < _distance && (isSame || !_hasSame);
    if (!isNearer && !(isSame && !_hasSame)) return;
    Chosen = &answer;
    _distance = distance;
    _hasSame |= isSame;
  }

 private:
  int32_t _dataHash, _step, _substep;
  int64_t _distance = std::numeric_limits<int32_t>::max();
  bool _hasSame = false;
};

TutorialRequestLoader::Found TutorialRequestLoader::SearchBestRequest(const Client::Request& request, int32_t step,
                                                                      int32_t substep) const {
  BestAnswer best(request, step, substep);
  if (const auto served = _lastServed.find(best.PathHash); served != _lastServed.end()) best.Earliest = served->second;
  for (int32_t away = 0; away < int32_t(_stepKeys.size()); ++away) {
    for (const int32_t key : {step + away, step - away}) {
      const auto answers = _answers.find(key);
      if (answers == _answers.end()) continue;
      for (const StoredTutorialRequest& answer : answers->second) best.Look(answer);
      if (best.Chosen) return best.Chosen;
    }
  }
  return nullptr;
}

}  // namespace Quib
