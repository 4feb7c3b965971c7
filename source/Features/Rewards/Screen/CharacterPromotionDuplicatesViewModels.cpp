#include "source/Features/Rewards/Screen/CharacterPromotionDuplicatesViewModels.h"

#include "engine/ui/Layout.h"
#include "engine/ui/UiRect.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Rewards/Screen/RewardWidgets.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Dialogs/ClosePopup.h"

namespace Quib {

DESCRIBE(CharacterPromotionDuplicatesUpgradesViewModel, ViewModel, Items, IsScrollable, OnContinueClick);
DESCRIBE(CharacterPromotionDuplicateUpgradeItemViewModel, InitializableViewModel, IsDuplicate, ConvertedLevel,
         ConvertedMaterialIcon, ConvertedMaterialAmount, _singleWidth, _multipleWidth, _promotionReward);

static constexpr size_t _maxPerLine = 5;

void CharacterPromotionDuplicatesUpgradesViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* list = data.As<List>();
  if (!list) return;
  Items = *list;
  IsScrollable = list->size() > _maxPerLine;
}
void CharacterPromotionDuplicatesUpgradesViewModel::OnContinueClick() { ClosePopup(*this); }

void CharacterPromotionDuplicateUpgradeItemViewModel::Initialize() { _layout = Owner().Find<Engine::LayoutElement>(); }

void CharacterPromotionDuplicateUpgradeItemViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  if (!_data) return;
  IsDuplicate = _data->AcquisitionState == ECharacterPromotionAcquisitionState::DUPLICATE;
  ConvertedLevel = _data->ConvertedLevel;
  ConvertedMaterialIcon = _data->ConvertedMaterial->GameItem;
  ConvertedMaterialAmount = _data->ConvertedMaterial->Amount;
  _data->PromotionReward->RunWithAnimation = false;
  if (_promotionReward) _promotionReward->SetData(_data->PromotionReward);
  if (_layout) _layout->Min.X = _data->IsMultiple ? _multipleWidth : _singleWidth;
}

void CharacterPromotionDuplicateUpgradeItemViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (_data && _promotionReward) _promotionReward->OnShow();
}

}  // namespace Quib
