#pragma once

#include <limits>

#include "engine/core/Routine.h"
#include "sdk/core/ConsentProvider.h"
#include "sdk/core/ObservableValue.h"
#include "sdk/core/ServiceBehaviours.h"

namespace Engine {
struct WebReply;
}

namespace Kestrix {

// The consent to share data with others: granted until the player or the publisher's privacy service refuses it. The
// player's own decision takes precedence over an older value of the service: a consent for some minutes, a refusal
// until the service confirms it.
class DataSharingConsentProvider : public ConsentProvider, public IDataSharingConsentProvider {
 public:
  DataSharingConsentProvider();
  using ConsentProvider::Apply;
  bool Apply(bool isGranted, const std::string& consentString) override;

  bool IsConsentGranted() const override { return Status() == PlayerConsentStatus::Granted; }
  std::string ConsentType() const override { return ConsentName(PlayerConsentData::DataSharing); }
  void SetConsentGranted(bool isGranted) override;
  bool AutoRefreshEnabled() const override { return _isAutoRefreshEnabled; }
  void SetAutoRefreshEnabled(bool isEnabled) override { _isAutoRefreshEnabled = isEnabled; }
  void TryTriggerRefresh() override;
  void OverrideDataSharingConsentUrl(const std::string& url) override;  // {0}: the API key, {1}: the user id
  Engine::Event<bool>& OnIsConsentGrantedChanged() override { return _onChanged; }
  Engine::Event<bool>& OnConsentGrantedChangedLocally() override { return _onChangedLocally; }

 private:
  bool HasRecentOwnChange() const;
  Engine::Routine Refresh();
  void HandleReply(const Engine::WebReply& reply);

  std::string _url;
  bool _isAutoRefreshEnabled = true;
  const ObservableValue<std::string>& _userId;
  double _ownChangeTime = -std::numeric_limits<double>::infinity();
  std::string _ownChangeUser;
  Engine::RoutineHandle _refresh;
  Engine::Event<bool> _onChanged, _onChangedLocally;
};

// Requests the consent from the privacy service whenever it may have changed there: at the start, for another user,
// when the network is available again, and when the player returns to the game.
class ProvidersServiceBehaviour : public AbstractServiceBehaviour {
 public:
  explicit ProvidersServiceBehaviour(IDataSharingConsentProvider& dataSharing) : _dataSharing(dataSharing) {}
  int32_t Priority() const override { return 1; }
  void Start() override;
  void OnApplicationFocus(bool hasFocus) override {
    if (hasFocus) TryAutoRefresh();
  }
  void OnApplicationPause(bool isPaused) override {
    if (!isPaused) TryAutoRefresh();
  }

 private:
  void TryAutoRefresh() {
    if (_dataSharing.AutoRefreshEnabled()) _dataSharing.TryTriggerRefresh();
  }
  IDataSharingConsentProvider& _dataSharing;
};

}  // namespace Kestrix
