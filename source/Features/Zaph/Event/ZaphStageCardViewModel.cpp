#include "source/Features/Zaph/Event/ZaphStageCardViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/Models/RiggedCharacterAttributeData.h"
#include "source/Features/Rewards/StageRewards.h"
#include "source/Features/Store/EnergyOffer.h"
#include "source/Features/Store/StoreMessages.h"
#include "source/Features/Zaph/ZaphBattleModeFacade.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphStageInfoPopupContext.h"
#include "source/Features/Zaph/ZaphStates.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Inventory/GameEnergyService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ZaphStageCardViewModel, InitializableViewModel, Title, Subtitle, Difficulty, LockedDescription,
         ShowAsInsaneMode, TotalPower, ShowSingleDefender, ShowSingleDefenderTotem, Defenders, TotemImagePath, Locked,
         JustUnlocked, ShowElectricity, IsBeaten, ShowHighScore, ShowNewHighScoreRibbon, HighScore, HighScoreIcon,
         BattleCostAmount, BatlleCostColor, CostIcon, IsLoadingRewards, Rewards, OnAttackButtonPressed,
         OnInfoButtonPressed, _enoughEnergyColor, _notEnoughEnergyColor);

// ---- Lifecycle

void ZaphStageCardViewModel::Initialize() {
  ListenWhileShown<&ZaphStageCardViewModel::HandleInventory, &ZaphStageCardViewModel::HandleStore>(this);
}

void ZaphStageCardViewModel::OnShow() {
  CardOf::OnShow();
  if (!_data) return;
  The<StageRewards>()->OnChanged.Add(Engine::Bind<&ZaphStageCardViewModel::ShowRewards>(this));
  _energyId = _data->RelatedEvent->GameEnergyId;
  The<GameEnergyService>()->AddListenerToEnergyUpdate(_energyId, Engine::Bind<&ZaphStageCardViewModel::ShowCost>(this));
  ShowTexts();
  ShowDefenders();
  ShowCostIcon();
  ShowStatus();
}

void ZaphStageCardViewModel::OnHide() {
  The<StageRewards>()->OnChanged.Remove(Engine::Bind<&ZaphStageCardViewModel::ShowRewards>(this));
  The<GameEnergyService>()->RemoveListenerToEnergyUpdate(std::exchange(_energyId, ""),
                                                         Engine::Bind<&ZaphStageCardViewModel::ShowCost>(this));
  DownloadableAssetHelper::DownloadAndFillRawImage("", this, HighScoreIcon);
  _newestCostIcon.Forget();
  AssetHandleHelper::Clear(_costIcon->AssetHandle);
  CostIcon = nullptr;
  TotemImagePath = "";
  CardOf::OnHide();
}

bool ZaphStageCardViewModel::IsTarget(const Engine::Any& element) const {
  const auto stage = element.TryShare<ZaphEventStageInfo>();
  return stage && _data && stage->StageId == _data->StageId;
}

// ---- The defenders

void ZaphStageCardViewModel::ShowTexts() {
  Title = _data->Title;
  Subtitle = _data->Subtitle;
  Difficulty = _data->Difficulty;
  ShowAsInsaneMode = _data->IsInsaneDifficulty;
  LockedDescription = _data->GetStageUnlockString();
  TotalPower = _data->GetTotalPower();
  DownloadableAssetHelper::DownloadAndFillRawImage(_data->RelatedEvent->ScorePointsIconPath, this, HighScoreIcon);
}

void ZaphStageCardViewModel::ShowDefenders() {
  const auto& defenders = _data->RiggedStageDefenderList;
  const auto boss = std::ranges::find_if(defenders, [](const auto& defender) { return defender->IsBoss; });
  ShowSingleDefenderTotem = !_data->TotemImagePath.empty();
  ShowSingleDefender = ShowSingleDefenderTotem || boss != defenders.end();
  TotemImagePath = _data->TotemImagePath;
  if (ShowSingleDefenderTotem) return;
  Defenders = boss == defenders.end() ? defenders : ZaphEventStageInfo::Strengths{*boss};
}

// ---- The player's progress

void ZaphStageCardViewModel::ShowStatus() {
  if (!_data) return;
  JustUnlocked = false;
  const bool isOpen = _data->IsUnlocked();
  ShowElectricity = isOpen;
  IsBeaten = isOpen && _data->IsBeaten();
  HighScore = isOpen ? StringUtils::ToUnitPresentationCommaOnly(_data->HighestScore()) : "";
  ShowHighScore = isOpen && _data->HighestScore() > 0;
  ShowNewHighScoreRibbon = isOpen && ZaphEventFacade::IsHighestScoreStage(*_data);
  ShowCost();
  if (isOpen && _data->IsJustUnlocked()) {  // shown as locked first, so that the player sees it open
    Locked = true;
    JustUnlocked = true;
    Morvent::EventProxy::InvokeNextFrame(Engine::Bind(this, [this, stage = _data] {
      if (stage != _data) return;
      Locked = false;
      ShowRewards();
    }));
  } else {
    Locked = !isOpen;
    ShowRewards();
  }
}

// ---- The cost and the rewards

int32_t ZaphStageCardViewModel::OwnedEnergy() const {
  return The<InventoryFacade>()->GetItemQuantity(_data->RelatedEvent->GameEnergyId);
}

void ZaphStageCardViewModel::ShowCost() {
  if (!_data) return;
  BattleCostAmount = StringUtils::ToUnitPresentation(std::to_string(_data->GameEnergyCost), 5);
  BatlleCostColor = OwnedEnergy() < _data->GameEnergyCost ? _notEnoughEnergyColor : _enoughEnergyColor;
}

void ZaphStageCardViewModel::ShowCostIcon() {
  const auto energy = The<GameItemFacade>()->GetGameItemById<GIBaseItem>(_energyId);
  The<AssetFacade>()->LoadIcon(_costIcon, energy, _newestCostIcon.MakeCallback([this](const AssetHandleRef& icon) {
    if (const auto picture = AssetFacade::GetSpriteFromAssetHandle(icon)) CostIcon = picture;
  }));
}

// Lists each item once, with its total. Special items are marked only if the stage is open.
static RewardInfoList::Items Merge(const RewardInfoList::Items& items, bool isOpen) {
  RewardInfoList::Items merged;
  for (const auto& item : items) {
    if (const auto same = RewardInfoList::Find(merged, item->Drop->ItemId)) {
      same->Drop->Min += item->Drop->Min;
      same->Drop->Max += item->Drop->Max;
    } else {
      merged.push_back(std::make_shared<RewardInfoItem>(*item));
      merged.back()->Drop->IsSpecial &= isOpen;
    }
  }
  return merged;
}

void ZaphStageCardViewModel::ShowRewards() {
  if (!_data) return;
  const auto list = The<StageRewards>()->FindList(_data->GetRewardHash());
  IsLoadingRewards = !list;
  Rewards = list && *list ? Merge((*list)->Guaranteed, _data->IsUnlocked()) : RewardInfoList::Items();
}

// ---- Taps

void ZaphStageCardViewModel::OnAttackButtonPressed() {
  if (!_data || !The<ZaphEventFacade>()->CheckIfPlayerIsInAlliance()) return;
  if (!The<ZaphBattleModeFacade>()->CheckIfOn(*_data->RelatedEvent)) return;
  if (OwnedEnergy() < _data->GameEnergyCost)
    return OfferEnergy(_data->RelatedEvent->GameEnergyId, _data->GameEnergyCost);
  The<ZaphBattleModeFacade>()->StartMatchSetup(_data);
}

void ZaphStageCardViewModel::OnInfoButtonPressed() {
  if (_data) {
    Morvent::UIManager::Instance().ChangeState(ZaphStates::ZAPH_EVENT_INFO_POPUP, ZaphStageInfoPopupContext{_data});
  }
}

}  // namespace Quib
