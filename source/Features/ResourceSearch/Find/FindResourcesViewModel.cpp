#include "source/Features/ResourceSearch/Find/FindResourcesViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "framework/UI/StateEntry.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Bindings/Lists/RecyclerListBinding.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/ResourceSearchCampaignStages.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterQualityModel.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/InfoPopups/ItemFacts.h"
#include "source/Features/ResourceSearch/Atoms/AtomConversionPopUpViewModel.h"
#include "source/Features/ResourceSearch/Find/ItemPlaces.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Features/Rewards/StageRewards.h"
#include "source/Features/StatBoosts/TuneUpsFacade.h"
#include "source/Features/Store/StoreMessages.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/ResourceSearchEnduranceTower.h"
#include "source/Features/Zaph/ResourceSearchZaphAchievements.h"
#include "source/Features/Zaph/ResourceSearchZaphStages.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"

namespace Quib {

using Morvent::UIManager;
using enum ERecyclerListBehavior;

DESCRIBE(FindResourcesViewModel, InitializableViewModel, NameBasedDescription, ShowItemIcon, GameItem, ItemName,
         ItemDescription, ShowOwnedAmountText, HasEnough, HighlightPanel, ItemCountAndNeeded, HasRelatedCharacters,
         RelatedCharacers, CharacterGameItem, CharacterRegion, CharacterTags, CharacterProgressBarText,
         CharacterAmountText, CharacterProgressBarValue, ShowProgressBar, SourcesList, IsSearching, NoSourcesAvailable,
         _availableOnKey, _characterTazoViewModel, _recyclerList);

void FindResourcesViewModel::Initialize() {
  ListenWhileShown<&FindResourcesViewModel::HandleItems, &FindResourcesViewModel::HandleStores>(this);
}

void FindResourcesViewModel::OnShow() {
  ViewModelOf::OnShow();
  ClearBindings();
  if (!_data || _data->ItemId.empty()) return;
  _currentTargetIndex = The<ResourceSearchFacade>()->GetLastFocusedItemIndex(_data->ItemId);
  ShowItem();
  Refresh();
  ListenToPlaces(true);
  _bar = The<TopBarPreviewFacade>()->Hold({ECurrencyType::Gold, ECurrencyType::Gem});
  // In the next frame, because the popup that has opened this screen closes only now.
  Morvent::EventProxy::InvokeNextFrame(Engine::Bind<&FindResourcesViewModel::OfferAtomConversion>(this));
}

void FindResourcesViewModel::OnHide() {
  if (_data && _recyclerList) {
    The<ResourceSearchFacade>()->SetLastFocusedItemIndex(_data->ItemId, _recyclerList->GetCurrentAbsoluteIndex());
  }
  ListenToPlaces(false);
  if (_resourceSearchHandler) std::exchange(_resourceSearchHandler, nullptr)->CancelSearch();
  _known.clear();
  _remote.clear();
  SourcesList = RecyclerContext{.Elements = Places()};
  ShowPart(_characterTazoViewModel, {});
  _bar = nullptr;
  ViewModelOf::OnHide();
}

void FindResourcesViewModel::ResetData(const Engine::Any& data) {
  const auto* context = data.As<FindResourcesContext>();
  if (!context || (_data && *context == *_data)) return;
  OnHide();
  SetData(data);
  OnShow();
}

void FindResourcesViewModel::ListenToPlaces(bool listens) {
  const auto refresh = Engine::Bind<&FindResourcesViewModel::Refresh>(this);
  const auto bosses = The<ZaphEventFacade>();
  for (Engine::Event<>* changed :
       {&The<CampaignBattleModeFacade>()->ResourceSearchCampaignStages->OnReverseLookupRefresh,
        &The<EnduranceTowerFacade>()->ResourceSearchEnduranceTower->OnReverseLookupRefresh,
        &bosses->ResourceSearchZaphStages->OnReverseLookupRefresh,
        &bosses->ResourceSearchZaphAchievements->OnReverseLookupRefresh}) {
    listens ? changed->Add(refresh) : changed->Remove(refresh);
  }
  auto& screenChanged = UIManager::Instance().OnAfterViewStateChange;
  const auto offer = Engine::Bind<&FindResourcesViewModel::HandleAfterChange>(this);
  listens ? screenChanged.Add(offer) : screenChanged.Remove(offer);
}

void FindResourcesViewModel::HandleStores(const StoreContextUpdate&) {
  if (!_data) return;  // the screen may be open without an item
  ShowItem();
  Refresh();
}

void FindResourcesViewModel::HandleAfterChange(const std::string& previous, const std::string& next, int32_t,
                                               const Engine::Any&) {
  const bool hasSeenRewards =
      previous == RewardsStates::REWARD_SYSTEM_POPUP && next == Morvent::StateEntry::EmptyStateName;
  if (hasSeenRewards) OfferAtomConversion();
}

// A player who looks for atoms may have pieces that can become atoms.
void FindResourcesViewModel::OfferAtomConversion() {
  if (!IsShown() || !The<TuneUpsFacade>()->IsItemAnAtom(_data->ItemId)) return;
  AtomConversionPopUpViewModel::OfferAtomConversion();
}

// ---- The item

static std::string OwnedText(const std::string& count) { return Localized("reverselookup_v2_you_own", count); }

void FindResourcesViewModel::ShowItem() {
  const auto item = _data ? The<GameItemFacade>()->GetModelById(_data->ItemId) : nullptr;
  if (!item) return;
  const ItemFacts facts = ItemFacts::Of(item);
  const auto* drop = dynamic_cast<const GIGadgetDrop*>(item.get());
  ItemName = drop ? drop->GetGadgetName() : facts.Name;
  ItemDescription = facts.Description;
  NameBasedDescription = Localized(_availableOnKey, ItemName.Value());
  GameItem = item;
  ShowItemIcon = facts.Character ? EItemType::Character : EItemType::GenericItem;
  ShowOwnedAmountText = !facts.Character;
  HasRelatedCharacters = !facts.NeededBy.empty();
  RelatedCharacers = facts.NeededBy;
  ShowCharacter(facts.Character);
  if (facts.Character) return;
  drop ? ShowGadget(*drop) : ShowGoods();
}

void FindResourcesViewModel::ShowCharacter(const std::shared_ptr<CharacterDataInfo>& character) {
  CharacterGameItem = character ? character->GameItem : nullptr;
  ShowPart(_characterTazoViewModel, character ? Engine::Any(character) : Engine::Any());
  if (!character) {
    ShowProgressBar = false;
    return;
  }
  const CharacterQualityModel quality(character);
  const float proportion = quality.CharacterPiecesProportion();
  CharacterRegion = character->RegionData;
  CharacterTags = ItemFacts::TagsOf(*character);
  CharacterProgressBarText = quality.GetCharacterPiecesLabel();
  CharacterProgressBarValue = proportion;
  ShowProgressBar = proportion > 0.1f;
  CharacterAmountText = quality.GetUpgradeStateDescription();
  HasEnough = HighlightPanel = proportion == 1;
}

void FindResourcesViewModel::ShowGadget(const GIGadgetDrop& drop) {
  ItemCountAndNeeded = OwnedText(std::to_string(The<GadgetService>()->GetOwnedAmountOfGadgetDrop(drop)));
  HasEnough = true;
  HighlightPanel = false;
}

void FindResourcesViewModel::ShowGoods() {
  const int32_t count = The<InventoryFacade>()->GetItemQuantity(_data->ItemId), needed = _data->NeededAmount;
  ItemCountAndNeeded = OwnedText(StringUtils::TryFormat(needed < 1 ? "{0:N0}" : "{0:N0}/{1:N0}", count, needed));
  HasEnough = count >= needed;
  HighlightPanel = needed > 0 && HasEnough;
}

// ---- The places

// The results of the last search stay until the new one ends, so that the list doesn't jump.
void FindResourcesViewModel::Refresh() {
  if (_resourceSearchHandler) std::exchange(_resourceSearchHandler, nullptr)->CancelSearch();
  _known.clear();
  _resourceSearchHandler =
      ItemPlaces::Find(_data->ItemId, _known, Engine::Bind<&FindResourcesViewModel::AddRemotePlaces>(this));
  std::vector<std::string> rewards;
  for (const Engine::Any& place : _known) {
    if (const auto* stage = place.As<StageInfo>()) rewards.push_back(stage->GetRewardHashReference());
    if (const auto* stage = place.As<ZaphEventStageInfo>()) rewards.push_back(stage->GetRewardHash());
  }
  if (!rewards.empty()) The<StageRewards>()->Request(rewards);
  ShowPlaces();
}

void FindResourcesViewModel::AddRemotePlaces(const Search& search) {
  _resourceSearchHandler = nullptr;
  _remote.clear();
  ItemPlaces::Add(search->ItemSources(), _remote);
  ShowPlaces();
}

void FindResourcesViewModel::ShowPlaces() {
  Places places = _known;
  places.insert(places.end(), _remote.begin(), _remote.end());
  IsSearching = places.empty() && _resourceSearchHandler;
  NoSourcesAvailable = places.empty() && !_resourceSearchHandler;
  const bool hasTarget = _currentTargetIndex >= 0;
  const bool isThere = _currentTargetIndex < int32_t(places.size()) || !_resourceSearchHandler;
  SourcesList = RecyclerContext{.Elements = std::move(places),
                                .TargetIndex = std::max(_currentTargetIndex, 0),
                                .Behavior = hasTarget ? CenterAtTarget : KeepPositionOnUpdate};
  if (isThere) _currentTargetIndex = -1;
}

}  // namespace Quib
