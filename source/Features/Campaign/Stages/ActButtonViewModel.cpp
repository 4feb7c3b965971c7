#include "source/Features/Campaign/Stages/ActButtonViewModel.h"

#include "engine/core/Text.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Campaign/CampaignBadges.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/Campaign/CampaignRequirements.h"
#include "source/Features/Campaign/CampaignTexts.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/AssetFacade.h"

namespace Quib {

DESCRIBE(ActButtonViewModel, InitializableViewModel, Selected, Enabled, RecentlyUnlocked, Title, Name, ConcludedStages,
         LockMessage, ButtonBackground, WheelEnabled, NotificationBadge, Click, _region);

void ActButtonViewModel::Initialize() { ListenWhileShown<&ActButtonViewModel::HandleAct>(this); }

void ActButtonViewModel::Click() {
  if (_data) Morvent::MessageRouter::RaiseMessage(ActSelectedMessage{_data});
}
// Removes the badge once the act's stages are shown.
void ActButtonViewModel::HandleAct(const ActSelectedMessage& message) {
  Selected = _data && message.SelectedAct && message.SelectedAct->ActId() == _data->ActId();
  if (Selected) Morvent::EventProxy::InvokeNextFrame(Engine::Bind<&ActButtonViewModel::ShowBadge>(this));
}

static std::string DescribeLock(const ActInfo& act) {
  const auto lock = act.GameItem()->GetFirstUnlockRequirement(act.Status.LockReasons);
  if (const auto level = std::dynamic_pointer_cast<BelowLevelRequirement>(lock)) {
    return Localized("campaign_region_locked_required_level", level->Level);
  }
  return Localized("campaign_chapter_beat_act", act.Number() - 1);
}

void ActButtonViewModel::OnShow() {
  ViewModelOf::OnShow();
  ClearBindings();
  if (!_data || !_data->GameItem()) return;
  HandleAct({The<CampaignBattleModeFacade>()->SelectedAct});
  Name = _data->GameItem()->Name();
  Enabled = _data->Status.Enabled;
  ConcludedStages = CampaignTexts::WonStages(*_data);
  if (Enabled) {
    const std::string title = Localized("campaign_chapter_act");
    Title = Engine::ToUpper(StringUtils::TryFormat(title, _data->Number()));
    ShowPicture();
    ShowBadge();
  } else {
    LockMessage = DescribeLock(*_data);
  }
  ShowPart(_region, _data);
  RecentlyUnlocked = _data->JustUnlocked;
  _data->ResetJustUnlockedFlag();
}

void ActButtonViewModel::OnHide() {
  _newestPicture.Forget();
  ButtonBackground = nullptr;
  AssetHandleHelper::Clear(_picture);
  ShowPart(_region, {});
  ViewModelOf::OnHide();
}

void ActButtonViewModel::ShowPicture() {
  const auto show = [this](const AssetHandleRef& picture) {
    ButtonBackground = picture->Asset().As<Engine::Texture>();
    WheelEnabled = false;
  };
  _picture = The<AssetFacade>()->GetAssetFromAssetMapByType(*_data->GameItem(), _newestPicture.MakeCallback(show),
                                                            EAssetType::CampaignRegionImage);
  WheelEnabled = _picture && !_picture->IsNull() && !ButtonBackground.Value();
}

void ActButtonViewModel::ShowBadge() {
  if (!_data) return;
  auto& badges = NotificationBadgeManager::Instance();
  NotificationBadge = InGameNotificationUtils::FormatSingle(
      Enabled ? badges.GetNotificationValue<ActNotificationBadgeNode>(_data->ActId()) : 0);
}

}  // namespace Quib
