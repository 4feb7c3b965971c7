#include "source/Features/Tutorial/TutorialRequestExecutor.h"

#include "client/Request.h"
#include "engine/core/Time.h"
#include "framework/Locator/ServiceFactory.h"
#include "protocol/endpoints/competition.h"
#include "protocol/endpoints/economy.h"
#include "protocol/endpoints/player.h"
#include "source/Common/Errors/ServiceErrors.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static const EngineRequestExecutorFactory::Entry<TutorialRequestExecutor> _entry(ExecutorType::TutorialExecutor);

template <class... TCall>
static bool IsOneOf(const Client::Request& request) {
  return (dynamic_cast<const TCall*>(&request) || ...);
}
static bool IsNeverRecorded(const Client::Request& request) {
  using namespace Client;
  return IsOneOf<ChangePlayerName, GetLeaguesInformation, GetCurrentLeague, GetPlayerPosition, GetPayoutTime,
                 GetContextualOfferPaymentCounters>(request);
}

TutorialRequestExecutor::TutorialRequestExecutor()
    : _manager(Glidan::ServiceFactory::Instance().Resolve<TutorialRequestManager>(true)),
      _server(EngineRequestExecutorFactory(ExecutorType::EngineWebRequestExecutor).CreateExecutor()) {
  _server->AddExecutorDoneListener(Engine::Bind<&TutorialRequestExecutor::HandleServerDone>(this));
  if (TutorialRequestManager::UseRecordedRequests()) UseRecordedAccount(_manager->RequestLoader());
}

TutorialRequestExecutor::~TutorialRequestExecutor() = default;

// The recorded responses belong to the account for which they were recorded, so the game has to use its id.
void TutorialRequestExecutor::UseRecordedAccount(const TutorialRequestLoader& recording) {
  AccountSystem& account = AccountSystem::Instance();
  const std::string& recorder = recording.GetOwner();
  if (!recorder.empty() && recorder != account.Owner()) account.SetTutorialOwner(recorder);
}

void TutorialRequestExecutor::Prepare(std::shared_ptr<Client::Request> request) {
  _request = std::move(request);
  _isReplayed = TutorialRequestManager::UseRecordedRequests() && !IsNeverRecorded(*_request);
  if (!_isReplayed) return _server->Prepare(_request);
  _stored = _manager->RequestLoader().GetStoredRequest(*_request);
  if (!_stored) return;
  if (auto clock = The<GlobalTimeService>()) clock->ForceServerTime(_stored->ServerTime);
}

void TutorialRequestExecutor::Execute() {
  if (!_isReplayed) return _server->Execute();
  Engine::RunOnMainThread(Engine::Bind<&TutorialRequestExecutor::NotifyListeners>(this), true);
}

void TutorialRequestExecutor::NotifyListeners() {
  if (auto request = _request) _doneListeners.Raise(*request, *this);
}
void TutorialRequestExecutor::HandleServerDone(Client::Request&, IRequestExecutor&) { NotifyListeners(); }

bool TutorialRequestExecutor::IsDone() const { return _isReplayed || _server->IsDone(); }
bool TutorialRequestExecutor::IsError() const { return _isReplayed ? !_stored : _server->IsError(); }

int32_t TutorialRequestExecutor::GetResponseCode() const {
  if (!_isReplayed) return _server->GetResponseCode();
  return _stored ? 200 : int32_t(ReservedErrorCodes::UnhandledTutorialRequest);
}

const Engine::Bytes& TutorialRequestExecutor::GetData() const {
  static const Engine::Bytes nothing;
  if (!_isReplayed) return _server->GetData();
  return _stored ? _manager->RequestLoader().GetStoredRequestBytes(*_stored) : nothing;
}

const std::string& TutorialRequestExecutor::ServerTime() const { return _server->ServerTime(); }

void TutorialRequestExecutor::Dispose() {
  _request.reset();
  _doneListeners.Clear();
  _server->Dispose();
}

}  // namespace Quib
