#include "source/Features/Gacha/Wheel/GachaRegionViewModel.h"

#include "engine/render/Texture.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Gacha/GachaBadges.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/GachaImpl.h"
#include "source/Features/Gacha/GachaMessages.h"
#include "source/Features/Gacha/Wheel/GachaSideButtonData.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/RegionFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GachaRegionViewModel, InitializableViewModel, RegionName, GameItemName, IsRegional, Blocked, EnableToggle,
         RegionIcon, AvailableSpins, SelectGacha);

using Morvent::UIManager;

void GachaRegionViewModel::Initialize() {
  ListenWhileShown<&GachaRegionViewModel::HandleItems, &GachaRegionViewModel::HandlePicture>(this);
}
void GachaRegionViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  _data = data.TryShare<GachaSideButtonData>();
}
void GachaRegionViewModel::OnShow() {
  InitializableViewModel::OnShow();
  The<GachaFacade>()->OnGachaChanged.Add(Engine::Bind<&GachaRegionViewModel::HandleChosen>(this));
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&GachaRegionViewModel::HandleStates>(this));
  Update();
}
void GachaRegionViewModel::OnHide() {
  The<GachaFacade>()->OnGachaChanged.Remove(Engine::Bind<&GachaRegionViewModel::HandleChosen>(this));
  UIManager::Instance().OnAfterViewStateChange.Remove(Engine::Bind<&GachaRegionViewModel::HandleStates>(this));
  InitializableViewModel::OnHide();
}

void GachaRegionViewModel::Update() {
  const auto look = _data ? The<GachaFacade>()->GetGachaImplByTag(_data->GachaTag) : nullptr;
  if (!look) return;
  const auto regions = The<RegionFacade>();
  const std::string& region = _data->Gacha->RegionId();
  const bool isBlocked = _data->IsRegional && !region.empty() && !regions->IsRegionUnlocked(region);
  GameItemName = _data->Gacha->Name();
  RegionName = isBlocked ? regions->GetRegionUnlockConditionText(regions->GetRegion(region))
                         : Localized(look->ShortDescriptionKey);
  IsRegional = _data->IsRegional;
  Blocked = isBlocked;
  EnableToggle = _data->IsToggleEnabled;
  RegionIcon = _data->SideButtonImage;
  const int32_t spins =
      isBlocked
          ? 0
          : NotificationBadgeManager::Instance().GetNotificationValue<GachaNotificationBadgeNode>(_data->Gacha->Id());
  AvailableSpins = InGameNotificationUtils::FormatSingle(spins);
}

void GachaRegionViewModel::HandleItems(const InventoryItemsMessage&) { Update(); }
void GachaRegionViewModel::HandlePicture(const GachaSideButtonLoadedMessage& message) {
  if (message.LoadedSideButtonData == _data) Update();
}
void GachaRegionViewModel::HandleChosen(const std::string& tag) {
  if (!_data) return;
  _data->IsToggleEnabled = _data->GachaTag == tag;
  Update();
}

std::string GachaRegionViewModel::GetGachaTag() const { return _data ? _data->GachaTag : ""; }
void GachaRegionViewModel::SelectGacha() {
  if (_data) _data->SelectGachaCallback(_data->GachaTag);
}

}  // namespace Quib
