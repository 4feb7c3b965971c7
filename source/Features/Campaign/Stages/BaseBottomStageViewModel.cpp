#include "source/Features/Campaign/Stages/BaseBottomStageViewModel.h"

#include "engine/ui/Controls.h"
#include "framework/Frames/EventProxy.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignStates.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BaseBottomStageViewModel, InitializableViewModel, HasAutoWin, CanAutoWin, OnAutoWinToggleChanged);

static bool IsAutoWinAllowed(const StageInfo* stage) {
  static constexpr int32_t allStars = 3;
  const auto model = stage ? stage->GameItem() : nullptr;
  return model && model->IsAutoWinEnabled() && stage->MaximumStarCount == allStars;
}

void BaseBottomStageViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  CanAutoWin = IsAutoWinAllowed(_data.get());
}

void BaseBottomStageViewModel::UpdateStageEnabled(const Stage& stage) {
  const auto model = stage ? stage->GameItem() : nullptr;
  HasAutoWin = model && model->IsAutoWinEnabled();
}

// If the player lacks stars, opens a popup that explains the condition, and switches back.
void BaseBottomStageViewModel::OnAutoWinToggleChanged(Engine::Ref<Engine::Toggle> toggle) {
  const bool isOn = toggle->IsOn();
  if (isOn == CanAutoWin) return;
  if (IsAutoWinAllowed(_data.get())) {
    CanAutoWin = isOn;
  } else if (isOn) {
    Morvent::UIManager::Instance().ChangeState(CampaignStates::AUTO_WIN_MESSAGE_POPUP);
    Morvent::EventProxy::InvokeLater(Engine::Seconds(0.8f), Engine::Bind(this, [toggle] {
                                       if (toggle) toggle->SetIsOn(false);
                                     }));
  }
}

void BaseBottomStageViewModel::AutoWin(const Stage& stage) {
  if (IsAutoWinAllowed(stage.get())) The<CampaignBattleModeFacade>()->StageAutoWin(stage);
}

}  // namespace Quib
