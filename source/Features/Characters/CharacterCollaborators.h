#pragma once

#include "engine/core/Object.h"

namespace Quib {

class AssetFacade;
class GadgetService;
class GameItemFacade;
class GlobalTimeFacade;
class InventoryFacade;
class StatBoostServiceOnline;
class StoreLinkFacade;
class TuneUpsFacade;

// Whom the records of characters ask.
struct CharacterCollaborators {
  Engine::Ref<GameItemFacade> GameItems;
  Engine::Ref<InventoryFacade> Inventory;
  Engine::Ref<TuneUpsFacade> TuneUps;
  Engine::Ref<StoreLinkFacade> StoreLink;
  Engine::Ref<AssetFacade> Assets;
  Engine::Ref<GlobalTimeFacade> Time;
  Engine::Ref<StatBoostServiceOnline> StatBoosts;  // none: nothing is boosted
  Engine::Ref<GadgetService> Gadgets;              // none: nobody wears any
};

}  // namespace Quib
