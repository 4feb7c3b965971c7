#include "source/Features/GiftGrab/Popups/GiftGrabSummaryViewModel.h"

#include "engine/animation/Clip.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/GiftGrab/GiftGrabConfig.h"
#include "source/Features/GiftGrab/GiftGrabFacade.h"
#include "source/Features/GiftGrab/Table/GiftGrabSoundManager.h"
#include "source/Features/GiftGrab/Table/GiftGrabViewModel.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Features/Rewards/ShownReward.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GiftGrabSummaryViewModel, InitializableViewModel, GiftGrabDrops, CostToEnter, PlayAgainItem,
         ShowPlayAgainButton, OnPlayAgain, OnCloseButton, _table);
DESCRIBE(GiftGrabSummaryRewardItemViewModel, RewardViewModel, WonAmount, AmountInInventory, AmountInInventoryColor,
         OnRewardInfoPopupClick, _popInObject, _popInAnimation);

static const RewardViewModel::Kind<GiftGrabDrop> _gift([](const GiftGrabDrop& gift) {
  return ShownReward::Of(gift.DropItem);
});

// ---- The gifts of the run

// Pieces, currencies and materials come first, then the rest; within a type the largest amount comes first.
static auto SortKeyOf(const std::shared_ptr<GiftGrabDrop>& drop) {
  static constexpr std::array first{GameItemType::CharacterPiece, GameItemType::Currency, GameItemType::Material};
  const GameItemType type = drop->BaseItem ? drop->BaseItem->Type() : GameItemType::Unknown;
  return std::tuple(std::ranges::find(first, type) - first.begin(), -int32_t(type), -drop->DropItem->Amount);
}

void GiftGrabSummaryViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  if (const auto* gifts = data.As<GIItemDropEntity::List>()) ShowGifts(*gifts);
}

void GiftGrabSummaryViewModel::ShowGifts(const GIItemDropEntity::List& gifts) {
  _drops.clear();
  for (const auto& gift : gifts) {
    const auto item = The<GameItemFacade>()->GetGameItemById<GIBaseItem>(gift->ItemId);
    _drops.push_back(std::make_shared<GiftGrabDrop>(GiftGrabDrop{item, gift}));
  }
  std::ranges::stable_sort(_drops, {}, &SortKeyOf);
  GiftGrabDrops = RecyclerContext{.Elements = _drops};
}

void GiftGrabSummaryViewModel::OnShow() {
  InitializableViewModel::OnShow();
  const auto facade = The<GiftGrabFacade>();
  const auto& status = facade->CurrentStatus();
  const auto& config = facade->CurrentConfig();
  if (!status || !config) return;
  if (_drops.empty()) ShowGifts(status->PlayerDrops);
  ShowPlayAgainButton = status->TimesPlayed < config->MaxPlaysPerPeriod;
  if (const auto price = facade->GetPlayAgainPrice()) {
    CostToEnter = StringUtils::ToUnitPresentationCommaOnly(price->Amount);
    PlayAgainItem = The<GameItemFacade>()->GetGameItemById<GIBaseItem>(price->ItemId);
  }
  StopRoutine(_popIn);
  _popIn = StartRoutine(PopIn());
}

void GiftGrabSummaryViewModel::OnHide() {
  StopRoutine(_popIn);
  _drops.clear();
  InitializableViewModel::OnHide();
}

Engine::Routine GiftGrabSummaryViewModel::PopIn() {
  constexpr double interval = 0.05;  // seconds
  const auto drops = _drops;
  for (const auto& drop : drops) {
    co_await Engine::RealSeconds(interval);
    drop->IsIn = true;
    drop->OnPrizePopIn();
  }
}

// ---- The buttons

void GiftGrabSummaryViewModel::OnPlayAgain() {
  if (!_exit.IsRunning()) _table->PlayAgain();
}

void GiftGrabSummaryViewModel::OnCloseButton() {
  if (!_exit.IsRunning()) _exit = StartRoutine(Leave());
}

Engine::Routine GiftGrabSummaryViewModel::Leave() {
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::LOADING_01);
  if (const auto sounds = GiftGrabSoundManager::Instance) {
    sounds->Disable();
    co_await Engine::RealSeconds(sounds->FadeTime());
    sounds->StopAudios();
  }
  The<QuibStateManager>()->RequestStateChange(GameState::Home);
}

// ---- A gift

// Abbreviates millions, since a gift has little room.
static std::string TextOf(int32_t amount) { return StringUtils::ToUnitPresentation(std::to_string(amount), 7, 0, 2); }

void GiftGrabSummaryRewardItemViewModel::SetData(const Engine::Any& data) {
  Forget();
  RewardViewModel::SetData(data);
  _drop = data.TryShare<GiftGrabDrop>();
  if (!_drop) return;
  _drop->OnPrizePopIn = Engine::Bind<&GiftGrabSummaryRewardItemViewModel::PlayPopInAnimation>(this);
  WonAmount = "+" + TextOf(_drop->DropItem->Amount);
  ShowStock();
  if (_popInObject) _popInObject->SetActive(_drop->IsIn);
}

void GiftGrabSummaryRewardItemViewModel::ShowStock() {
  constexpr Engine::Color plain{1, 1, 1, 1};
  constexpr Engine::Color bright{1, 0.92156863f, 0.015686275f, 1};
  AmountInInventoryColor = plain;
  const std::string& id = _drop->DropItem->ItemId;
  const auto character = The<CharacterFacade>()->GetCharacterByCharPieceId(id);
  const auto pieces = character ? The<RewardPopupFacade>()->GetStorePurchaseCharacterDataInfo(character->GameItemId(),
                                                                                              _drop->DropItem->Amount)
                                : nullptr;
  if (!pieces) {
    AmountInInventory = TextOf(The<InventoryFacade>()->GetItemQuantity(id));
    return;
  }
  AmountInInventory = StringUtils::TryFormat("{0}/{1}", pieces->PiecesOwned, pieces->PiecesRequiredMessage);
  const bool canUpgrade = character->Unlocked() && character->Pieces() >= character->PiecesToUpgradeQuality();
  if (character->CanUnlock() || canUpgrade) AmountInInventoryColor = bright;
}

void GiftGrabSummaryRewardItemViewModel::PlayPopInAnimation() {
  if (_popInObject) _popInObject->SetActive(true);
  if (_popInAnimation) _popInAnimation->Play("gacha_prize_resume_popin");
}

void GiftGrabSummaryRewardItemViewModel::OnRewardInfoPopupClick() {
  if (_drop) The<RewardPopupFacade>()->ShowInfoRewardPopup(_drop->DropItem->ItemId);
}

void GiftGrabSummaryRewardItemViewModel::OnHide() {
  Forget();
  RewardViewModel::OnHide();
}
void GiftGrabSummaryRewardItemViewModel::Forget() {
  if (_drop) _drop->OnPrizePopIn = {};
  _drop = nullptr;
}

}  // namespace Quib
