#include "source/Features/GiftGrab/Table/GiftGrabEventCardViewModel.h"

#include "engine/core/Text.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/GiftGrab/GiftGrabConfig.h"
#include "source/Features/GiftGrab/GiftGrabConstants.h"
#include "source/Features/GiftGrab/GiftGrabFacade.h"
#include "source/Features/GiftGrab/GiftGrabStates.h"
#include "source/Features/GiftGrab/GiftGrabStatus.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GiftGrabEventCardViewModel, BaseCampaignCardViewModel, Description, Timer, NotificationBadge, OnClick,
         OnInfoButtonPressed);

using Morvent::UIManager;
using Texts = GiftGrabConstants;

void GiftGrabEventCardViewModel::SetData(const Engine::Any& data) { _data = data.TryShare<GiftGrabConfig>(); }

void GiftGrabEventCardViewModel::OnShow() {
  BaseCampaignCardViewModel::OnShow();
  if (!_data) return;
  const auto facade = The<GiftGrabFacade>();
  Title = Engine::ToUpper(Localized(Texts::GIFT_GRAB_EVENT_CARD_TITLE));
  Description =
      _data->TextOf(Texts::GIFT_GRAB_CARD_DESCRIPTION_ASSET_MAP_KEY, Texts::GIFT_GRAB_EVENT_CARD_DESC_FALLBACK);
  LoadArt(_data->AssetsMap[EAssetType::GiftGrabCardCharacterImage]);
  facade->SetupTimerForCurrentEvent(_clock);
  const auto& status = facade->CurrentStatus();
  NotificationBadge = InGameNotificationUtils::FormatSingle(status && status->TimesPlayed == 0 ? 1 : 0);
}

void GiftGrabEventCardViewModel::OnHide() {
  _clock.Clear();
  BaseCampaignCardViewModel::OnHide();
}

void GiftGrabEventCardViewModel::OnClick() {
  const auto& status = The<GiftGrabFacade>()->CurrentStatus();
  if (!_data || !status) return;
  if (status->IsGiftGrabRunning || status->TimesPlayed < _data->MaxPlaysPerPeriod) {
    return UIManager::Instance().ChangeState(GiftGrabStates::GIFT_GRAB_INTRO_POPUP);
  }
  UIManagerUtils::MessageBox({.Title = Texts::EXCEEDED_PLAYS_POPUP_TITLE,
                              .Message = Texts::EXCEEDED_PLAYS_POPUP_MESSAGE,
                              .OkButtonText = Texts::EXCEEDED_PLAYS_POPUP_BTN_CONFIRMATION},
                             2);
}

void GiftGrabEventCardViewModel::OnInfoButtonPressed() {
  UIManager::Instance().ChangeState(GiftGrabStates::GIFT_GRAB_INFO_POPUP);
}

}  // namespace Quib
