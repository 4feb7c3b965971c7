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

// The facades and services that the records of characters use.
struct CharacterCollaborators {
  Engine::Ref<GameItemFacade> GameItems;
  Engine::Ref<InventoryFacade> Inventory;
  Engine::Ref<TuneUpsFacade> TuneUps;
  Engine::Ref<StoreLinkFacade> StoreLink;
  Engine::Ref<AssetFacade> Assets;
  Engine::Ref<GlobalTimeFacade> Time;
  Engine::Ref<StatBoostServiceOnline> StatBoosts;  // null: nothing is boosted
  Engine::Ref<GadgetService> Gadgets;              // null: no character wears gadgets
};

}  // namespace Quib
