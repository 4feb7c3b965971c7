/*
 * Shows the sorted characters of CollectionFacade in a scrolling list and reports loading and
 * scrolling to analytics. Reorder messages, badge counts and each showing only mark the list as
 * outdated; the late frame then hands the characters to the binding, so several changes in one
 * frame cost a single refill. A second flag decides whether that refill keeps the scroll position,
 * and both a new order and a change to an unrelated screen clear it.
 */
#include "source/Features/Collection/Characters/CollectionViewModel.h"

#include "engine/ui/ScrollView.h"
#include "framework/UI/UIManager.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Collection/CollectionMessages.h"
#include "source/Features/Collection/CollectionStates.h"
#include "source/Features/Gadgets/GadgetsStates.h"
#include "source/Features/ResourceSearch/Atoms/AtomConversionPopUpViewModel.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Kestrix::Analytics::Vocabulary::UIInteractionType;
using Morvent::UIManager;

DESCRIBE(CollectionViewModel, InitializableViewModel, CharacterDataBinding, _scrollRect);

static constexpr const char* _measure = "open_collection";

void CollectionViewModel::Initialize() {
  // Selecting the current region again runs the filters and the sort, so that a sorted list exists
  // before the first showing.
  The<CollectionFacade>()->SelectRegion(The<CollectionFacade>()->Region());
  // Bound here and not in OnShow, because a change between two other screens must also be able to
  // clear the kept position.
  UIManager::Instance().OnAfterViewStateChange.Add(
      Engine::Bind<&CollectionViewModel::HandleAfterViewStateChange>(this));
  // The badges are counted whenever the player's characters, or items that these need, have changed.
  NotificationBadgeManager::Instance().Counted.Add(Engine::Bind(this, [this] { _isOutdated = true; }));
  ListenWhileShown<&CollectionViewModel::HandleReordered>(this);
}

void CollectionViewModel::OnShow() {
  // Started before all other work, so the measure covers it and lasts until UpdateItems has handed
  // over the list in a late frame.
  AnalyticsManager::Instance().StartSnappinessMeasure(_measure);
  InitializableViewModel::OnShow();
  _isOutdated = true;
  AtomConversionPopUpViewModel::OfferAtomConversion();
  TrackLoad();
  if (!_scrollRect) return;
  _scrollRect->Changed.Add(Engine::Bind<&CollectionViewModel::OnScrollRectValueChanged>(this));
  // Y is 1 at the top and 0 at the bottom, so a Y of 0.25 gives 0.75. The deepest point starts
  // anew with each showing.
  _scrollPosition = _deepest = 1 - _scrollRect->Place().Y;
}
void CollectionViewModel::OnHide() {
  // Built from the same method and object as in OnShow, so that it matches the listener added
  // there.
  if (_scrollRect) _scrollRect->Changed.Remove(Engine::Bind<&CollectionViewModel::OnScrollRectValueChanged>(this));
  InitializableViewModel::OnHide();
}

// ---- The list

void CollectionViewModel::HandleLateFrame() {
  // IsShown is tested first, so a hidden list stays marked until it is shown.
  if (IsShown() && std::exchange(_isOutdated, false)) UpdateItems();
}

void CollectionViewModel::UpdateItems() {
  using enum ERecyclerListBehavior;
  CharacterDataBinding = RecyclerContext{.Elements = The<CollectionFacade>()->SortedCharactersCollection(),
                                         .Behavior = _shouldKeepPosition ? KeepPositionOnUpdateAndDisable : Reset};
  // Later refills, such as after a badge count, keep the position until something clears this flag
  // again.
  _shouldKeepPosition = true;
  AnalyticsManager::Instance().EndSnappinessMeasure(_measure);
}

void CollectionViewModel::HandleReordered(const CollectionReordered&) {
  _shouldKeepPosition = false;
  _isOutdated = true;
}

// After these screens the player returns to the same place in the list; after others it starts at its top.
static bool IsAboutCharacters(const std::string& screen) {
  // Matches every screen whose name contains that of the collection, while the other two must
  // match exactly.
  return screen.find(CollectionStates::COLLECTION) != std::string::npos ||
         screen == CharactersStates::CHARACTER_EVOLUTION || screen == GadgetsStates::GADGETS_INVENTORY;
}
void CollectionViewModel::HandleAfterViewStateChange(const std::string& previous, const std::string& current,
                                                     int32_t layer, const Engine::Any&) {
  if (layer != 0) return;
  if (!IsAboutCharacters(current)) _shouldKeepPosition = false;
  // OnHide leaves the scroll values as they are, so they can still be reported after the screen
  // was left.
  if (previous == CollectionStates::COLLECTION) TrackScroll();
}

// ---- Analytics

void CollectionViewModel::OnScrollRectValueChanged(Engine::Vector2 position) {
  _scrollPosition = 1 - position.Y;
  // Scrolling down to 0.6 and back to 0.2 leaves 0.2 as the position and 0.6 as the deepest point.
  _deepest = std::max(_deepest, _scrollPosition);
}

static void Track(const UIInteractionType& interaction, const std::string& content) {
  AnalyticsManager::TrackUI({.ScreenId = CollectionStates::COLLECTION,
                             .ScreenName = "Toons",
                             .ScreenType = Kestrix::Analytics::Vocabulary::UIScreenType::Screen(),
                             .ScreenCategory = "Roster",
                             .ScreenSubcategory = "Character Inventory",
                             .InteractionType = interaction,
                             .ScreenContent = "[" + content + "]"});
}

void CollectionViewModel::TrackLoad() const {
  CollectionFacade::Characters owned;
  The<CollectionFacade>()->GetUnlockedCollectionListNonAlloc(owned);
  Track(UIInteractionType::Load(),
        AnalyticsManager::GetScreenContentItem("number_of_characters", std::to_string(owned.size())));
}
void CollectionViewModel::TrackScroll() const {
  // Two decimals: 0.756 is sent as 0.76.
  const auto item = [](const char* type, float value) {
    return AnalyticsManager::GetScreenContentItem(type, Engine::Format("{0:F2}", value));
  };
  Track(UIInteractionType::Scroll(),
        _scrollRect ? item("fold_position", _scrollPosition) + "," + item("max_scroll_position", _deepest) : "");
}

}  // namespace Quib
