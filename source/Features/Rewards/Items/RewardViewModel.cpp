/*
 * Shows one reward of any registered kind. Readers passed to AddKind turn the data into a
 * ShownReward, which ApplyReward stores unless it equals the last one; Show then draws everything
 * if the reward is new, or only the owned amount if that alone has changed. SetData only applies,
 * OnShow draws, and news from the inventory or gadget service does both again for a card that is
 * already drawn. _isDrawn joins these steps: ApplyReward and Clean reset it to force a full Draw.
 * Icons and gadget pictures arrive later and are dropped by Clean.
 */
#include "source/Features/Rewards/Items/RewardViewModel.h"

#include "engine/animation/Animator.h"
#include "engine/render/Texture.h"
#include "engine/ui/UiRect.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/GILeaderboardPoint.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Features/ResourceSearch/ResourceSearchStates.h"
#include "source/Features/Rewards/InfoRewardPopupData.h"
#include "source/Features/Rewards/RewardMessages.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/LocalizationFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(RewardViewModel, BaseRewardAmountViewModel, GameItemName, OwnedAmount, IsEmpty, IsSpecialDrop, IsChance,
         StashReward, IsUnknown, HighlightMaterial, GameItem, IsCharacter, IsCrate, IsCrateOrCharacter, ShowXpIcon,
         IsGadget, CharacterGameItem, TazoIndex, IsCharacterUnlocked, ShowConvertsToAtoms, IsGroupPromotion,
         IsCharacterPromotion, PromotionLevel, GadgetLevel, RarityFrame, PrimaryStatIcon, Icon, RawTexture,
         EnableRawImage, HideAnimationBinding, RevealAnimationBinding, SkipAnimationBinding, OnRewardClick,
         OnTooltipClick, _displayLayer, _animator);

// ---- Records

using Reader = std::optional<ShownReward> (*)(const Engine::Any& data);
// A local static exists from its first use on. Kinds are registered by static objects in several
// source files, whose order of initialisation isn't fixed, so a plain static vector might not
// exist yet.
static std::vector<Reader>& Kinds() {
  static std::vector<Reader> kinds;
  return kinds;
}
void RewardViewModel::AddKind(Reader read) { Kinds().push_back(read); }

std::optional<ShownReward> RewardViewModel::Read(const Engine::Any& data) {
  // The first reader that recognises the data wins. Kinds from other files may come earlier or
  // later in the list, so no two readers should accept the same data.
  for (const Reader read : Kinds()) {
    if (auto reward = read(data)) return reward;
  }
  return std::nullopt;
}

static const RewardViewModel::Kind<GIItemDropEntity> _itemDrop([](const std::shared_ptr<GIItemDropEntity>& drop) {
  return ShownReward::Of(drop);
});
static const RewardViewModel::Kind<RewardDrop> _rewardDrop([](const std::shared_ptr<RewardDrop>& drop) {
  return ShownReward::Of(drop);
});
static const RewardViewModel::Kind<RewardInfoItem> _entry([](const RewardInfoItem& entry) {
  return ShownReward::Of(entry);
});

// ---- Lifecycle

void RewardViewModel::Initialize() {
  BaseRewardAmountViewModel::Initialize();
  if (!_animator) _animator = Owner().Find<Engine::Animator>();
  const auto inventory = The<InventoryService>();
  const auto gadgets = The<GadgetService>();
  if (inventory) inventory->OnRequestDropProcessFinished.Add(Engine::Bind<&RewardViewModel::HandleNewItems>(this));
  if (gadgets) gadgets->OnGadgetListLoaded.Add(Engine::Bind<&RewardViewModel::HandleNewItems>(this));
}

void RewardViewModel::SetData(const Engine::Any& data) {
  BaseRewardAmountViewModel::SetData(data);
  // Kept because HandleNewItems reads the same data again, which may give more once a gadget is
  // known.
  _data = data;
  ApplyReward();
}

void RewardViewModel::OnShow() {
  BaseRewardAmountViewModel::OnShow();
  Show();
}

void RewardViewModel::HandleNewItems() {  // a received gadget may be known only now
  // A card that isn't drawn must not start loading pictures; its next OnShow counts the stock
  // afresh.
  if (!_isDrawn) return;
  ApplyReward();
  Show();
}

void RewardViewModel::OnHide() {
  Clean();
  BaseRewardAmountViewModel::OnHide();
}

void RewardViewModel::HandleDestruction() {
  Clean();
  BaseRewardAmountViewModel::HandleDestruction();
}

void RewardViewModel::Clean() {
  // The icon and the gadget's pictures are released here, so the next Show has to draw them again
  // even for the same reward.
  _isDrawn = false;
  _gadgetLook.Clear();
  DrawIcon("");
}

void RewardViewModel::ApplyReward() {
  auto reward = Read(_data);
  // An equal reward keeps _isDrawn, so Show has only the owned amount to check.
  if (reward == _reward) return;
  const auto listener = Engine::Bind<&RewardViewModel::HandleReveal>(this);
  // Must run before _reward is replaced, or the old reward would go on revealing this card.
  if (_reward && _reward->Hidden) _reward->Hidden->OnReveal.Remove(listener);
  _reward = std::move(reward);
  if (_reward && _reward->Hidden) _reward->Hidden->OnReveal.Add(listener);
  _isDrawn = false;
}

void RewardViewModel::HandleReveal() { RevealAnimationBinding = true; }

// ---- How many the player has

static std::optional<RewardViewModel::Stock> StockOf(const GIModel* item) {
  // Promotions and groups without an item, and unknown items, have no stock.
  if (!item) return std::nullopt;
  const auto inventory = The<InventoryFacade>();
  switch (item->Type()) {
    case GameItemType::Crate:  // the inventory doesn't count crates
      return std::nullopt;
    case GameItemType::LeaderboardPoint:
      return {{std::max(
          0, static_cast<const GILeaderboardPoint*>(item)->GetCompetitorScore(*The<EventLeaderboardFacade>()))}};
    case GameItemType::AccountExperience:
      return {{inventory->PlayerExperience.TotalXp}};
    case GameItemType::GadgetDrop:
      return {{The<GadgetService>()->GetOwnedAmountOfGadgetDrop(static_cast<const GIGadgetDrop&>(*item))}};
    case GameItemType::CharacterPiece:
      // Here the stock also tells how many pieces are needed. Without a known character the piece
      // falls through to the plain inventory count.
      if (const auto character = The<CharacterFacade>()->GetCharacterByCharPieceId(item->Id())) {
        return {{character->Pieces(), character->PiecesNeeded()}};
      }
      [[fallthrough]];
    default:
      return {{inventory->GetItemQuantity(item->Id())}};
  }
}

static std::string TextOf(const RewardViewModel::Stock& stock) {
  // Needed 20 gives the amount, a slash and 20; no Needed gives the amount alone; a negative
  // Needed means that no rank is left to reach.
  if (stock.Needed && *stock.Needed < 0) return Localized("progress_info_max_rank");
  const std::string amount =
      stock.Needed ? StringUtils::TryFormat("{0}/{1:N0}", StringUtils::ToUnitPresentation(std::to_string(stock.Amount)),
                                            *stock.Needed)
                   : StringUtils::ToUnitPresentationCommaOnly(stock.Amount);
  return Localized("info_detailed_lookup_you_own_text", amount);
}

// ---- Content

void RewardViewModel::Show() {
  const auto stock = _reward ? StockOf(_reward->Item.get()) : std::nullopt;
  // The exchange marks the card as drawn and tells whether it was before. After a full Draw the
  // owned text is set in any case; otherwise only a different stock changes it: from 3 pieces to 3
  // nothing happens, from 3 to 4 the sentence is rewritten.
  const bool isKnown = std::exchange(_isDrawn, true);
  if (!isKnown) Draw(_reward.value_or(ShownReward()));
  if (isKnown && stock == _stock) return;
  _stock = stock;
  OwnedAmount = stock ? TextOf(*stock) : "";
}

static std::string NameOf(const ShownReward& reward, const GICharacter* character) {
  // The order matters: a promotion may be a group as well, and its title wins. After this line a
  // character can only be the one whose piece the item is.
  if (reward.Promotion) return reward.Promotion->GetTitle();
  if (reward.IsGroup) return reward.GroupText;
  if (!reward.Item) return "";
  if (character) return character->Name() + "_name";
  if (const auto* gadget = dynamic_cast<const GIGadgetDrop*>(reward.Item.get())) { return gadget->GetGadgetName(); }
  if (const auto* point = dynamic_cast<const GILeaderboardPoint*>(reward.Item.get())) {
    return point->GetEventTitleLocalizationKey(*The<EventLeaderboardFacade>());
  }
  return LocalizationFacade::NameKeyOf(*reward.Item);
}

static std::string AmountOf(const ShownReward& reward) {
  if (reward.Promotion) {  // a chance of 0: the player gets the promotion for certain
    // A chance of 12.5 gives 12.5%, and 5 gives 5% without decimals.
    return reward.Promotion->Chance > 0 ? StringUtils::TryFormat("{0:0.##}%", reward.Promotion->Chance) : "";
  }
  if (!reward.Item && !reward.IsGroup) return "";
  const auto text = [](int32_t amount) { return StringUtils::ToUnitPresentation(std::to_string(amount), 4, 0, 2); };
  // Min 5 and Max 10 give two texts joined by a dash, 5 and 5 give one.
  return reward.Min == reward.Max ? text(reward.Min) : text(reward.Min) + "-" + text(reward.Max);
}

void RewardViewModel::Draw(const ShownReward& reward) {
  const GameItemType type = reward.Item ? reward.Item->Type() : GameItemType::Unknown;
  // These two look at _reward because the parameter is an empty ShownReward when there is none: no
  // reward at all is IsEmpty, a reward without content is IsUnknown.
  IsEmpty = !_reward;
  IsUnknown = _reward && !reward.Item && !reward.IsGroup && !reward.Promotion;
  IsSpecialDrop = reward.IsSpecial || (reward.Promotion && reward.Promotion->IsSpecial());
  IsChance = reward.IsChance;
  StashReward = reward.IsStash;
  HighlightMaterial = reward.Item && The<ResourceSearchFacade>()->IsLookingForItemId(reward.Item->Id());
  // The exact opposite of SkipAnimationBinding: false only for a hidden reward that has been
  // revealed already, and true also for one that was never hidden.
  HideAnimationBinding = !reward.Hidden || !reward.Hidden->IsRevealed;
  RevealAnimationBinding = false;
  SkipAnimationBinding = reward.Hidden && reward.Hidden->IsRevealed;
  // Comes before the name and IsCrateOrCharacter, which read CharacterGameItem and IsCharacter.
  DrawCharacter(reward);
  GameItemName = NameOf(reward, CharacterGameItem.Value().get());
  ShowXpIcon = type == GameItemType::AccountExperience;
  IsCrate = type == GameItemType::Crate;
  IsCrateOrCharacter = IsCrate || IsCharacter;
  GameItem = reward.Item;
  // ShowXpIcon implies an item, since the type was taken from it. An empty id only clears the
  // earlier icon.
  DrawIcon(reward.IsGroup && !reward.Promotion ? reward.GroupIcon : ShowXpIcon ? reward.Item->Id() : "");
  DrawGadget(reward);
  Amount = AmountOf(reward);
  // Coloured as unlocked at first; SetupAmount corrects that once the animator can tell.
  SetupAmountValueAndColors(reward.Item, reward.IgnoreQuantityCap, true);
  if (_animator && reward.Item && IsActiveAndEnabled()) StartRoutine(SetupAmount());
}

// A locked reward keeps the usual colours. The animator knows whether it is locked only after its first step, so this
// waits for the end of the frame.
Engine::Routine RewardViewModel::SetupAmount() {
  co_await Engine::EndOfFrame();
  // The card may have been hidden or given another reward during the wait, so this checks again
  // and uses the current _reward.
  if (!IsActiveAndEnabled() || !_reward || !_animator) co_return;
  SetupAmountValueAndColors(_reward->Item, _reward->IgnoreQuantityCap, _animator->Get("locked") == 0);
}

// A piece whose character the catalogue doesn't know is shown like any other item.
void RewardViewModel::DrawCharacter(const ShownReward& reward) {
  const auto* piece = dynamic_cast<const GICharacterPiece*>(reward.Item.get());
  auto character = piece              ? The<GameItemFacade>()->GetGameItemById<GICharacter>(piece->CharacterId())
                   : reward.Promotion ? reward.Promotion->Character
                                      : nullptr;
  // Only a piece sets IsCharacter; a promotion can have a character too but gets one of the two
  // flags below.
  IsCharacter = piece && character;
  IsGroupPromotion = reward.Promotion && reward.IsGroup;
  IsCharacterPromotion = reward.Promotion && !reward.IsGroup;
  PromotionLevel = reward.Promotion ? reward.Promotion->Level : 0;

  const auto characters = The<CharacterFacade>();
  TazoIndex = character ? characters->GetTazoIndexByCharacterId(character->Id(), 1) : Indexed2DValue();
  IsCharacterUnlocked = character && characters->IsCharacterUnlocked(character->Id());
  // Conversion matters only at FIND_RESOURCES and for pieces that aren't a mere chance; otherwise
  // progress stays null and the look-up is saved.
  const bool showsAtoms =
      IsCharacter && !reward.IsChance && UIManagerUtils::IsAtUIState(ResourceSearchStates::FIND_RESOURCES);
  const auto progress = showsAtoms ? characters->GetCharacterByGameItemId(character->Id()) : nullptr;
  // Exactly 0 remaining pieces isn't enough, the count has to be negative.
  ShowConvertsToAtoms = progress && progress->Unlocked() && progress->GetRemainingPieces() < 0;
  CharacterGameItem = std::move(character);
}

// Shows the icon from the icon setup, or if there is none the picture with that id.
void RewardViewModel::DrawIcon(const std::string& assetId) {
  // Stops both steps of the earlier request, since the fallback to a texture takes its callback
  // from _icon too.
  _icon.Forget();
  AssetHandleHelper::Clear(_iconHandle);
  Icon = nullptr;
  EnableRawImage = false;
  RawTexture = nullptr;
  if (assetId.empty()) return;
  const auto showTexture = [this](const AssetHandleRef& handle) {
    const auto texture = handle->Asset().As<Engine::Texture>();
    RawTexture = texture;
    EnableRawImage = texture != nullptr;
  };
  // assetId is captured by value because the caller's string may be gone when the answer comes.
  const auto showSprite = [this, assetId, showTexture](const AssetFacade::SpriteRef& sprite) {
    Icon = sprite;
    if (!sprite) _iconHandle = The<AssetFacade>()->GetAssetByIdAsync(assetId, _icon.MakeCallback(showTexture));
  };
  The<AssetFacade>()->TryGetGameItemIconByTypeAsync(assetId, AssetFacade::EIconType::Regular,
                                                    _icon.MakeCallback(showSprite));
}

void RewardViewModel::DrawGadget(const ShownReward& reward) {
  const auto* gadget = dynamic_cast<const GIGadgetDrop*>(reward.Item.get());
  IsGadget = gadget != nullptr;
  _gadgetLook.Clear();
  // Publishes the emptied look, so that nothing of an earlier gadget stays on the card.
  HandleGadgetLook();
  if (!gadget) return;
  const auto changed = Engine::Bind<&RewardViewModel::HandleGadgetLook>(this);
  // A gadget made for the player has a level to show; the bare kind leaves Gadget empty, and so
  // GadgetLevel too.
  if (reward.PlayerItemDropAsync) {
    _gadgetLook.Load(*reward.PlayerItemDropAsync, changed);
  } else {
    _gadgetLook.Load(*gadget, changed);
  }
}

void RewardViewModel::HandleGadgetLook() {
  GadgetLevel = _gadgetLook.Gadget ? std::to_string(_gadgetLook.Gadget->Level) : "";
  RarityFrame = _gadgetLook.RarityFrame;
  PrimaryStatIcon = _gadgetLook.PrimaryStatIcon;
}

// ---- Taps

const char* RewardViewModel::PopupState() const {
  return _displayLayer == EDisplayLayer::LAYER_ONE ? RewardsStates::INFO_REWARDS_POPUP
                                                   : RewardsStates::INFO_REWARDS_SUMMARY;
}

void RewardViewModel::OnRewardClick() {
  if (!_reward) return;
  if (_reward->Promotion) {
    // The popup gets its own copy of the promotion, as _reward may change while it is open.
    InfoRewardPopupData{.InfoPromotion = std::make_shared<RewardInfoPromotion>(*_reward->Promotion)}.Open(PopupState());
  } else if (IsGadget) {
    ShowGadgetRewardInfoPopup();
  } else if (_reward->Item && RewardPopupFacade::IsExplained(_reward->Item->Type())) {
    InfoRewardPopupData{.GameItem = _reward->Item}.Open(PopupState());
  }
}

void RewardViewModel::ShowGadgetRewardInfoPopup() const {
  // Callers must have checked that there is a reward and that it is a gadget. Without a
  // PlayerItemDropAsync the summary state is used whatever the display layer.
  const char* state = _reward->PlayerItemDropAsync ? PopupState() : RewardsStates::INFO_REWARDS_SUMMARY;
  const auto drop = std::dynamic_pointer_cast<GIGadgetDrop>(_reward->Item);
  InfoRewardPopupData{.GameItem = drop, .InfoGadget = RewardInfoGadget::Of(drop, _reward->PlayerItemDropAsync)}.Open(
      state);
}

void RewardViewModel::OnTooltipClick(Engine::Ref<Engine::UiRect> clickedRect) {
  // Promotions and groups without an item, and unknown rewards, have no tooltip.
  if (!_reward || !_reward->Item) return;
  if (IsGadget) return ShowGadgetRewardInfoPopup();
  Morvent::MessageRouter::RaiseMessage(ShowRewardTooltipMessage{.RewardRect = clickedRect, .GameItem = _reward->Item});
}

}  // namespace Quib
