#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/ResourceSearch/ResourceSearchContexts.h"

namespace Quib {

class CharacterDataInfo;
class GICharacter;
class GIGadgetDrop;
class GIModel;
class GIRegion;
class IResourceSearchHandler;
class RecyclerListBinding;
struct InventoryItemsMessage;
struct StoreContextUpdate;

// The screen that shows where to get an item: how much of it the player has, and the places that bring it.
class FindResourcesViewModel : public ViewModelOf<FindResourcesContext> {
 public:
  NESTED_ENUM(EItemType, GenericItem = 0, Character = 1)

  // ---- The item
  PropertyBinding<std::string> NameBasedDescription;  // "Where to find iron"
  PropertyBinding<EItemType> ShowItemIcon;
  PropertyBinding<std::shared_ptr<GIModel>> GameItem;
  PropertyBinding<std::string> ItemName, ItemDescription;
  PropertyBinding<bool> ShowOwnedAmountText, HasEnough, HighlightPanel;
  PropertyBinding<std::string> ItemCountAndNeeded;  // "You own 7/5"
  PropertyBinding<bool> HasRelatedCharacters;
  // The characters who need the item for their next evolution.
  PropertyBinding<std::vector<std::shared_ptr<CharacterDataInfo>>> RelatedCharacers;

  // ---- Only for a character's pieces: who it is, and how many of the needed pieces the player has
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;
  PropertyBinding<std::shared_ptr<GIRegion>> CharacterRegion;
  PropertyBinding<std::string> CharacterTags, CharacterProgressBarText, CharacterAmountText;
  PropertyBinding<float> CharacterProgressBarValue;
  PropertyBinding<bool> ShowProgressBar;

  // ---- The places
  PropertyBinding<RecyclerContext> SourcesList;
  PropertyBinding<bool> IsSearching, NoSourcesAvailable;  // both are false while there is a place to show

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void ResetData(const Engine::Any& data) override;  // another item takes the place of this one

 private:
  using Places = std::vector<Engine::Any>;
  using Search = std::shared_ptr<IResourceSearchHandler>;

  void HandleItems(const InventoryItemsMessage&) { ShowItem(); }
  void HandleStores(const StoreContextUpdate&);
  void HandleAfterChange(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any&);
  void ListenToPlaces(bool listens);
  void OfferAtomConversion();

  void ShowItem();
  void ShowCharacter(const std::shared_ptr<CharacterDataInfo>& character);
  void ShowGadget(const GIGadgetDrop& drop);
  void ShowGoods();

  void Refresh();
  void AddRemotePlaces(const Search& search);
  void ShowPlaces();

  std::string _availableOnKey = "findresources_available_on";
  Engine::Ref<ViewModel> _characterTazoViewModel;  // only for a character's pieces
  Engine::Ref<RecyclerListBinding> _recyclerList;
  SharedGuard _bar;                 // shows the player's money above the offers
  Places _known, _remote;           // known at once; found by requests
  Search _resourceSearchHandler;    // the pending search; null if there is none
  int32_t _currentTargetIndex = 0;  // where the list has to scroll to; -1: it has done so
  DESCRIBED(FindResourcesViewModel)
};

}  // namespace Quib
