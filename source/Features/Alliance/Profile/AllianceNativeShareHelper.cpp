#include "source/Features/Alliance/Profile/AllianceNativeShareHelper.h"

#include "engine/assets/Resources.h"
#include "engine/device/Device.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Dialogs/NonCriticalErrorViewModel.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ShareAllianceConfig, Engine::DataAsset, ShareUrl, ShareSubjectLocKey, ShareTextLocKey);
DESCRIBE(AllianceNativeShareHelper, Engine::Component);

// Opens the dialog only once for several quick taps.
void AllianceNativeShareHelper::ShareAlliance() {
  if (!_sharing.IsRunning()) _sharing = StartRoutine(Share());
}
void AllianceNativeShareHelper::Clear() { StopRoutine(_sharing); }

Engine::Routine AllianceNativeShareHelper::Share() {
  co_await Engine::EndOfFrame();
  const auto config = Engine::Resources::Load<ShareAllianceConfig>("ShareAllianceConfig");
  const auto alliance = The<AllianceFacade>()->PlayerItemAlliance;
  if (!config || !alliance) co_return;
  const std::string link =
      StringUtils::TryFormat(config->ShareUrl, alliance->AllianceId, AccountSystem::Instance().Owner());
  const std::string subject = Localized(config->ShareSubjectLocKey, alliance->Name);
  const bool isCopied = Engine::Share(subject, subject, Localized(config->ShareTextLocKey, alliance->Name, link));
  if (isCopied) {
    Morvent::UIManager::Instance().ChangeState(
        UIStateConstants::NON_CRITICAL_ERROR,
        NonCriticalErrorContext{"alliance_share_copied_title", "alliance_share_copied"});
  }
  co_await Engine::NextFrame();
}

}  // namespace Quib
