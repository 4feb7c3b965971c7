#include "source/Features/Tower/Screen/EnduranceTowerCardViewModel.h"

#include "engine/core/Text.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/TextIn.h"
#include "source/Features/Tower/EnduranceTowerCardContext.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/TowerStates.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EnduranceTowerCardViewModel, BaseCampaignCardViewModel, Description, Timer, HasTimer, IsActive, OnClick);

void EnduranceTowerCardViewModel::SetData(const Engine::Any& data) {
  const auto* context = data.As<EnduranceTowerCardContext>();
  _event = context ? context->EnduranceTowerEventInfo : data.TryShare<EnduranceTowerEventInfo>();
  _opensHub = context && context->HasMultipleEvents;
}

void EnduranceTowerCardViewModel::OnShow() {
  BaseCampaignCardViewModel::OnShow();
  IsActive = _event && _event->EnduranceTower;
  if (!IsActive) return;
  const EnduranceTowerInfo& tower = *_event->EnduranceTower;
  LoadArt(tower.AssetsMap[EAssetType::Icon]);
  Title = Engine::ToUpper(Localized(TextIn(tower.LocalizationKeysMap, "TITLE")));
  Description = TextIn(tower.LocalizationKeysMap, "DESCRIPTION");
  HasTimer = The<EnduranceTowerFacade>()->StartEventTimer(_event->Id(), _clock);
}

void EnduranceTowerCardViewModel::OnHide() {
  _clock.Clear();
  IsActive = false;
  BaseCampaignCardViewModel::OnHide();
}

void EnduranceTowerCardViewModel::OnClick() {
  if (_opensHub) {
    Morvent::UIManager::Instance().ChangeState(TowerStates::ENDURANCE_TOWER_HUB);
  } else if (_event) {
    The<EnduranceTowerFacade>()->SelectEnduranceTower(_event);
  }
}

}  // namespace Quib
