#pragma once

#include "source/Common/Errors/ServiceErrorLauncher.h"
#include "source/Features/BattleModes/BattleServiceBase.h"

namespace Quib {

// Other players whose crates may be raided, and the raids on them.
class MatchmakingServiceOnline : public BattleServiceBase {
 public:
  explicit MatchmakingServiceOnline(ClientServices& parent)
      : BattleServiceBase(parent),
        _errors(EServiceErrorGroup::MatchMaking, Engine::Bind<&MatchmakingServiceOnline::NotifyCriticalError>(this)) {}
  void Initialize() override { Status = EStatus::Ready; }

  void PauseErrorNotification() { _errors.PauseErrorNotifications(); }
  void ResumeErrorNotification() { _errors.ResumeErrorNotifications(); }

 private:
  ServiceErrorLauncher _errors;
};

}  // namespace Quib
