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
  for (const StoredTutorialRequest& request : _recording.TutorialRequests) {
    _recordings[request.TutorialStepKey].push_back(request);
  }
  for (const auto& [key, recordings] : _recordings) _stepKeys.push_back(key);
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
class BestRecording {
 public:
  BestRecording(const Client::Request& request, int32_t step, int32_t substep)
      : PathHash(TutorialRequestManager::GetRequestPathHash(request)),
        _dataHash(TutorialRequestManager::GetRequestDataHash(request)),
        _step(step),
        _substep(substep) {}

  const int32_t PathHash;
  int64_t Earliest = std::numeric_limits<int64_t>::min();
  TutorialRequestLoader::Found Chosen = nullptr;

  void Consider(const StoredTutorialRequest& response) {
    if (response.PathHash != PathHash || response.ServerTime < Earliest) return;
    const bool isSame = response.DataHash == _dataHash;
    const int64_t distance = response.TutorialStepKey == _step ? std::abs(int64_t(response.TutorialSubstep) - _substep)
                                                               : std::numeric_limits<int32_t>::max();
    const bool isNearer = distance < _distance && (isSame || !_hasSame);
    if (!isNearer && !(isSame && !_hasSame)) return;
    Chosen = &response;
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
  BestRecording best(request, step, substep);
  if (const auto served = _lastServed.find(best.PathHash); served != _lastServed.end()) best.Earliest = served->second;
  for (int32_t away = 0; away < int32_t(_stepKeys.size()); ++away) {
    for (const int32_t key : {step + away, step - away}) {
      const auto recordings = _recordings.find(key);
      if (recordings == _recordings.end()) continue;
      for (const StoredTutorialRequest& response : recordings->second) best.Consider(response);
      if (best.Chosen) return best.Chosen;
    }
  }
  return nullptr;
}

}  // namespace Quib
