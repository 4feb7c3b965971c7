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

// Where do I get it? What the player lacks, and every place that gives it.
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
  PropertyBinding<bool> IsGadgetSet;
  PropertyBinding<std::string> GadgetSetIconPath;
  PropertyBinding<bool> HasRelatedCharacters;
  PropertyBinding<std::vector<std::shared_ptr<CharacterDataInfo>>> RelatedCharacers;  // who need it next

  // ---- Of a character's pieces: who he is, and how far he is from his next step
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;
  PropertyBinding<std::shared_ptr<GIRegion>> CharacterRegion;
  PropertyBinding<std::string> CharacterTags, CharacterProgressBarText, CharacterAmountText;
  PropertyBinding<float> CharacterProgressBarValue;
  PropertyBinding<bool> ShowProgressBar;

  // ---- The places
  PropertyBinding<RecyclerContext> SourcesList;
  PropertyBinding<bool> IsSearching, NoSourcesAvailable;  // neither while there is one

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
  void TakeRemotePlaces(const Search& search);
  void ShowPlaces();

  std::string _availableOnKey = "findresources_available_on";
  Engine::Ref<ViewModel> _characterTazoViewModel;  // of a character's pieces
  Engine::Ref<RecyclerListBinding> _recyclerList;
  Held _bar;                        // of money, for the offers
  Places _known, _remote;           // those known at once, and those that somebody had to be asked for
  Search _resourceSearchHandler;    // under way; null: none
  int32_t _currentTargetIndex = 0;  // where he has been before; -1: he is there
  DESCRIBED(FindResourcesViewModel)
};

}  // namespace Quib
