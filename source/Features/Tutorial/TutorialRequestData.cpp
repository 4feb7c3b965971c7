#include "source/Features/Tutorial/TutorialRequestData.h"

#include <algorithm>

#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Features/Tutorial/TutorialRequestManager.h"
#include "source/Features/Tutorial/TutorialStepEntry.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(StoredTutorialRequest, void, TutorialStepKey, TutorialSubstep, PathHash, DataHash, RequestBytesIndex,
         ServerTime);
DESCRIBE(RequestByteArray, void, requestBytes);
DESCRIBE(TutorialRequestData, void, AccountId, RequestBytesList, TutorialRequests);

void TutorialPlace::Update() {
  const auto tutorial = The<TutorialFacade>();
  const auto step = tutorial ? tutorial->CurrentStepEntry() : nullptr;
  if (step) *this = {step->Key, tutorial->CurrentStepConfig()};
}

void TutorialRequestData::AddNewRequest(const Client::Request& request, int32_t, const Engine::Bytes& body) {
  if (AccountId.empty()) AccountId = AccountSystem::Instance().Owner();
  Place.Update();
  TutorialRequests.push_back({.TutorialStepKey = Place.StepKey,
                              .TutorialSubstep = Place.Substep,
                              .PathHash = TutorialRequestManager::GetRequestPathHash(request),
                              .DataHash = TutorialRequestManager::GetRequestDataHash(request),
                              .RequestBytesIndex = GetBytesIndex(body),
                              .ServerTime = The<GlobalTimeFacade>()->ServerTime()});
}

int32_t TutorialRequestData::GetBytesIndex(const Engine::Bytes& body) {
  const auto existing = std::ranges::find_if(
      RequestBytesList, [&](const RequestByteArray& stored) { return SameData(stored.requestBytes, body); });
  const auto index = int32_t(existing - RequestBytesList.begin());
  if (existing == RequestBytesList.end()) RequestBytesList.push_back({body});
  return index;
}

void TutorialRequestData::RemoveRequestAt(size_t index) {
  const int32_t body = TutorialRequests.at(index).RequestBytesIndex;
  TutorialRequests.erase(TutorialRequests.begin() + std::ptrdiff_t(index));
  const bool isUsed =
      std::ranges::find(TutorialRequests, body, &StoredTutorialRequest::RequestBytesIndex) != TutorialRequests.end();
  if (body <= 0 || isUsed) return;
  RequestBytesList.erase(RequestBytesList.begin() + body);
  for (StoredTutorialRequest& request : TutorialRequests) request.RequestBytesIndex -= request.RequestBytesIndex > body;
}

}  // namespace Quib
