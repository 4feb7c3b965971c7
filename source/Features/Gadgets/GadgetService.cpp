// Loads the player's gadgets from the server, and finds them by character, set and rarity.

#include "source/Features/Gadgets/GadgetService.h"

#include "engine/files/Crypto.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/endpoints/economy.h"
#include "protocol/error_codes.h"
#include "source/Common/Errors/ErrorHandlerMapping.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TimedExecution.h"
#include "source/Features/Gadgets/GadgetChange.h"
#include "source/Features/Gadgets/GadgetsInventoryFullQueueCommand.h"
#include "source/Features/Gadgets/GadgetsStates.h"
#include "source/Game/Catalogue/DataModelUpdated.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/ModelList.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Catalogue/Models/GIGadgetRarity.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"

namespace Quib {

using namespace Client;
using Battle::BattleTeam;
using Morvent::EventProxy;
using Morvent::MessageRouter;

static const ClientServices::Entry<GadgetService> _entry(11);

static constexpr float _packageTimeoutInSeconds = 10;

GadgetService::GadgetService(ClientServices& parent, Engine::Ref<InventoryService> inventoryService,
                             Engine::Ref<GameItemService> gameItemService,
                             Engine::Ref<FeatureItemService> featureItemService)
    : IGadgetService(parent),
      TopBarCurrencyList{ECurrencyType::Gold},
      _inventoryService(std::move(inventoryService)),
      _gameItemService(std::move(gameItemService)),
      _featureItemService(std::move(featureItemService)) {
  _inventoryService->InventoryListeners.Add(Engine::Bind<&GadgetService::HandleItems>(this));
  _inventoryService->OnItemsReported.Add(Engine::Bind<&GadgetService::DeductPendingCosts>(this));
}
GadgetService::~GadgetService() = default;

// ---- Initialization

void GadgetService::Initialize() {
  GadgetsIsUpdated = true;
  Status = EStatus::Ready;
}

void GadgetService::AfterInitialize() {
  RequestListOnceAllowed();
  _requestTimer = TimedExecution::StartNew(Engine::Bind<&GadgetService::HandleTimer>(this), _packageTimeoutInSeconds);
  EventProxy::OnApplicationPaused.AddListener(Engine::Bind<&GadgetService::SendWaiting>(this));
  EventProxy::OnApplicationLostFocus.AddListener(Engine::Bind<&GadgetService::SendWaiting>(this));
  BattleTeam::GadgetsUILogInfoEvent.Add(Engine::Bind<&GadgetService::DescribeWorn>(this));
  MessageRouter::AddListener<DataModelUpdated>(
      Engine::Bind(this, [this](const DataModelUpdated&) { RequestListOnceAllowed(); }));
  _errorMapping = ErrorHandlerMapping::Instance();
  const auto blocked = _errorMapping->GetConfigDataForError(int32_t(TECustomErrorType::ERROR_GADGETS_CHARACTER_BLOCKED),
                                                            DefaultErrorType::NONE);
  if (blocked) blocked->OnCloseOperationDone.Add(Engine::Bind<&GadgetService::HandleBlockedErrorClosed>(this));
  OnPlayerReceiveGadgets.Add(Engine::Bind<&GadgetService::CheckInventoryLimit>(this));
}

void GadgetService::Dispose() {
  TimedExecution::Clear(_requestTimer);
  BattleTeam::GadgetsUILogInfoEvent.Remove(Engine::Bind<&GadgetService::DescribeWorn>(this));
  IGadgetService::Dispose();
}

bool GadgetService::HasGadgetsFeature() const {
  return _featureItemService->IsPlayerFeatureAvailable(PlayerFeatureType::Gadgets);
}

// ---- Loading

void GadgetService::RequestListOnceAllowed() {
  const auto listener = Engine::Bind<&GadgetService::HandleFeature>(this);
  MessageRouter::RemoveListener<FeatureUnlockedMessage>(listener);
  if (HasGadgetsFeature()) return RequestList({}, EServiceErrorGroup::Gadgets);
  MessageRouter::AddListener<FeatureUnlockedMessage>(listener);
}
void GadgetService::HandleFeature(const FeatureUnlockedMessage& message) {
  if (message.Feature == EPlayerItemType::GadgetsUnlocker) RequestListOnceAllowed();
}

void GadgetService::RequestList(Done onFinish, EServiceErrorGroup group) {
  // Cleared before the request: if it is set again meanwhile, the response may lack the latest changes.
  const bool wasOutdated = std::exchange(_isListOutdated, false);
  auto handleReply = [this, onFinish,
                      wasOutdated](const TypedParsedServiceResponse<TListPlayerGadgetsResponse>& reply) {
    if (const auto response = reply.ServiceResponse()) {
      ReadCatalogue(response);
      ApplyList(*response);
    } else {
      _isListOutdated |= wasOutdated;
    }
    onFinish();
  };
  auto handleFailure = [this, onFinish] {
    _isListOutdated = true;
    onFinish();
  };
  // The priority is that of the packages, so that none overtakes this request: the older list would undo its changes.
  Call<ListPlayerGadgets>(TListPlayerGadgetsRequest(), {.Group = group, .Priority = RequestQueue::High},
                          Engine::Bind(this, std::move(handleReply)), Engine::Bind(this, std::move(handleFailure)));
}

void GadgetService::ReadCatalogue(const std::shared_ptr<const TListPlayerGadgetsResponse>& response) {
  const CatalogueIndex models = ModelList::Read(response);
  for (GameItemType type : {GameItemType::GadgetDrop, GameItemType::GadgetRarity, GameItemType::GadgetSet}) {
    _gameItemService->UpdateClientSideGameItemList(type, models.OfType(type));
  }
  _drops.clear();
  for (const TGadgetDrop& record : response->GadgetDrops) {
    if (auto drop = _gameItemService->GetGameItemById<GIGadgetDrop>(record.Identifier)) {
      _drops[drop->RarityAndSetKey()] = drop;
    }
  }
  _setsBySkill.clear();
  for (const TGadgetSet& record : response->GadgetSets) {
    const Set set = GetGadgetSetById(record.Identifier);
    for (const TGadgetSetEffect& effect : record.GadgetEffectList) {
      for (const std::string& skill : effect.Skills) _setsBySkill[skill] = {set, effect.RequiredGadgetCount};
    }
  }
  _charactersByItemGroup.clear();
  for (const auto& [group, characters] : response->RestrictedSkillCharactersItemGroups) {
    _charactersByItemGroup[group] = characters;
  }
  _gadgetsBySet.clear();  // the catalogue may have changed the bases of sets
  for (const Gadget& gadget : GetPlayerGadgets()) {
    for (const std::string& id : WithBaseSets(gadget->GadgetSetId)) _gadgetsBySet[id].push_back(gadget);
  }
}

void GadgetService::ApplyList(const TListPlayerGadgetsResponse& response) {
  std::unordered_set<std::string> receivedIds;
  for (const TPlayerGadget& record : response.PlayerGadgets) receivedIds.insert(record.PlayerGadgetId);
  Ids gone;
  for (const Gadget& gadget : GetPlayerGadgets()) {
    if (!receivedIds.contains(gadget->PlayerItemId)) gone.push_back(gadget->PlayerItemId);
  }
  _inventoryService->UpdateClientSidePlayerItemList(WithChanges(response.PlayerGadgets), gone);
  _inventoryLimit = response.InventoryLimit;
  _blockedCharacters.clear();
  for (const auto& [character, states] : response.BlockedCharacters) _blockedCharacters[character] = states;
  SetScrapMaterial(response);
  IsListGadgetsRequestDone = true;
  OnPlayerReceiveGadgets.Raise();
  OnGadgetListLoaded.Raise();
}

bool GadgetService::HasGadgetDrop(const TPlayerGadget& playerGadget) const {
  return _drops.contains(GIGadgetDrop::GetKey(playerGadget.GadgetRarityId, playerGadget.GadgetSetId));
}

std::shared_ptr<PlayerItem> GadgetService::CreatePlayerGadgetFrom(const TPlayerGadget& playerGadget) {
  return std::make_shared<PlayerItemGadget>(playerGadget,
                                            GetGadgetDropItemId(playerGadget.GadgetRarityId, playerGadget.GadgetSetId));
}

// Returns the id of the material that recycling gives; "" if the rarity gives none.
static std::string ScrapOf(const GIGadgetRarity& rarity) {
  const auto& levels = rarity.ScrapConversionCurve().PaymentItems;
  const auto scrap = std::ranges::find_if(levels, [](const auto& level) { return !level.second.empty(); });
  return scrap == levels.end() ? "" : scrap->second[0].ItemId;
}

// All rarities give the same material, so the first one that gives any names it. A player who doesn't have any gets an
// empty item of it.
void GadgetService::SetScrapMaterial(const TListPlayerGadgetsResponse& response) {
  ScrapMaterialCached = nullptr;
  if (response.GadgetRarities.empty()) {
    return QuibDebug::LogError(
        "Looks that there is no rarity configured. Please check if the config is properly set in the Admin Tool page "
        "of Gadget Rarities.");
  }
  std::string scrap;
  for (const auto& rarityRecord : response.GadgetRarities) {
    const auto rarity = GetGadgetRarityById(rarityRecord.Identifier);
    if (scrap.empty() && rarity) scrap = ScrapOf(*rarity);
  }
  if (scrap.empty()) {
    return QuibDebug::LogError(
        "There is no Scrap Material in the first Payment Item of the Scrap Conversion Curve "
        "('TQuantifiedGameItemReferenceCurve.PaymentItems[0][0].ItemIdentifier' not available). Please check if the "
        "config is properly set in the Admin Tool page of Gadget Rarities.");
  }
  if (!_inventoryService->GetItemByItemId(scrap)) {
    auto none = std::make_shared<PlayerItem>("client_side_" + Engine::Uuid(), scrap, EPlayerItemType::Material, 0);
    none->IsUnlisted = true;
    _inventoryService->UpdateClientSidePlayerItemList({std::move(none)}, {});
  }
  ScrapMaterialCached = _inventoryService->GetItemByItemId(scrap);
}

GadgetService::Ids GadgetService::GetTopBarMaterialsList() const {
  return ScrapMaterialCached ? Ids{ScrapMaterialCached->ItemId} : Ids();
}

void GadgetService::CheckInventoryLimit() {
  const auto queue = The<QueueService>();
  if (CountSuperfluous() < 1 || queue->QueueContainsCommand<GadgetsInventoryFullQueueCommand>() ||
      UIManagerUtils::IsAtUIState(GadgetsStates::GADGETS_INVENTORY_FULL_POPUP)) {
    return;
  }
  queue->Enqueue(std::make_shared<GadgetsInventoryFullQueueCommand>(Engine::Ref<GadgetService>(*this),
                                                                    EQueuePriority::UIState_GadgetsFullInventory));
}

// ---- Indexing by character and by set, whenever a gadget has changed

void GadgetService::HandleItems(InventoryItemsMessage& message) {
  bool haveSetsChanged = false;
  for (const std::string& id : message.RemovedItemIds) haveSetsChanged |= RemoveFromIndex(id);
  for (const auto& item : message.Items) {
    if (auto gadget = std::dynamic_pointer_cast<PlayerItemGadget>(item)) haveSetsChanged |= AddToIndex(gadget);
  }
  if (haveSetsChanged) OnGadgetSetMapChange.Raise();
}

bool GadgetService::AddToIndex(const Gadget& gadget) {
  const auto known = _gadgetsById.find(gadget->PlayerItemId);
  const bool isNew = known == _gadgetsById.end() || known->second.Item != gadget;
  if (isNew) {
    RemoveFromIndex(gadget->PlayerItemId);
    for (const std::string& id : WithBaseSets(gadget->GadgetSetId)) _gadgetsBySet[id].push_back(gadget);
  }
  IndexedGadget& indexed = _gadgetsById[gadget->PlayerItemId];
  indexed.Item = gadget;
  IndexByCharacter(indexed, gadget->EquippedByCharacter);
  return isNew;
}

bool GadgetService::RemoveFromIndex(const std::string& gadgetId) {
  const auto indexed = _gadgetsById.find(gadgetId);
  if (indexed == _gadgetsById.end()) return false;
  IndexByCharacter(indexed->second, "");
  for (const std::string& id : WithBaseSets(indexed->second.Item->GadgetSetId)) {
    std::erase(_gadgetsBySet[id], indexed->second.Item);
  }
  _gadgetsById.erase(indexed);
  return true;
}

void GadgetService::IndexByCharacter(IndexedGadget& indexed, const std::string& wearer) {
  if (indexed.Wearer == wearer) return;
  if (!indexed.Wearer.empty()) std::erase(EquippedGadgetsByCharacter[indexed.Wearer], indexed.Item);
  if (!wearer.empty()) EquippedGadgetsByCharacter[wearer].push_back(indexed.Item);
  indexed.Wearer = wearer;
}

// Returns the set, its base, the base of that one, and so on. Each is included only once, even if the bases form a
// circle.
GadgetService::Ids GadgetService::WithBaseSets(const std::string& setId) const {
  Ids ids;
  for (std::string id = setId; !id.empty() && std::ranges::find(ids, id) == ids.end();) {
    ids.push_back(id);
    const Set set = GetGadgetSetById(id);
    id = set ? set->BaseSetId() : "";
  }
  return ids;
}

// ---- Looking up

template <class F>
static GadgetService::Gadgets Only(GadgetService::Gadgets gadgets, F isWanted) {
  std::erase_if(gadgets, [&](const GadgetService::Gadget& gadget) { return !isWanted(*gadget); });
  return gadgets;
}
static bool IsUnequipped(const PlayerItemGadget& gadget) { return gadget.EquippedByCharacter.empty(); }
static bool IsFree(const PlayerItemGadget& gadget) { return gadget.IsUnequippedAndNonFavorite(); }

GadgetService::Gadget GadgetService::GetPlayerGadget(const std::string& gadgetId) const {
  return _inventoryService->GetItemByPlayerItemId<PlayerItemGadget>(gadgetId);
}
GadgetService::Gadgets GadgetService::GetPlayerGadgets() const {
  return _inventoryService->GetItemsByType<PlayerItemGadget>(EPlayerItemType::Gadget);
}
int32_t GadgetService::CountSuperfluous() const {
  const auto count = int32_t(_inventoryService->GetItemsByType(EPlayerItemType::Gadget).size());
  return _inventoryLimit > 0 ? std::max(0, count - _inventoryLimit) : 0;
}
GadgetService::Gadgets GadgetService::GetPlayerGadgetsBySetId(const std::string& setId) const {
  const auto gadgets = _gadgetsBySet.find(setId);
  return gadgets == _gadgetsBySet.end() ? Gadgets() : gadgets->second;
}
GadgetService::Gadgets GadgetService::GetPlayerGadgetsByRarity(const std::string& rarityId) const {
  return Only(GetPlayerGadgets(), [&](const PlayerItemGadget& gadget) { return gadget.GadgetRarityId == rarityId; });
}
GadgetService::Gadgets GadgetService::GetUnequippedGadgets() const { return Only(GetPlayerGadgets(), &IsUnequipped); }
GadgetService::Gadgets GadgetService::GetUnequippedGadgetsBySetId(const std::string& setId) const {
  return Only(GetPlayerGadgetsBySetId(setId), &IsUnequipped);
}
GadgetService::Gadgets GadgetService::GetUnequippedGadgetsByRarity(const std::string& rarityId) const {
  return rarityId.empty() ? GetUnequippedGadgets() : Only(GetPlayerGadgetsByRarity(rarityId), &IsUnequipped);
}
GadgetService::Gadgets GadgetService::GetUnequippedAndNonFavoriteGadgets() const {
  return Only(GetPlayerGadgets(), &IsFree);
}
GadgetService::Gadgets GadgetService::GetUnequippedAndNonFavoriteGadgetsBySetId(const std::string& setId) const {
  return Only(GetPlayerGadgetsBySetId(setId), &IsFree);
}
GadgetService::Gadgets GadgetService::GetUnequippedAndNonFavoriteGadgetsByRarity(const std::string& rarityId) const {
  return Only(GetUnequippedGadgetsByRarity(rarityId), &IsFree);
}

const GadgetService::Gadgets& GadgetService::GetGadgetsEquippedByCharacter(const std::string& characterId) const {
  static const Gadgets none;
  const auto worn = EquippedGadgetsByCharacter.find(characterId);
  return worn == EquippedGadgetsByCharacter.end() ? none : worn->second;
}
bool GadgetService::HasNoGadgetsEquipped(const std::string& characterId) const {
  return GetGadgetsEquippedByCharacter(characterId).empty();
}

GadgetService::Set GadgetService::GetGadgetSetById(const std::string& setId) const {
  return _gameItemService->GetGameItemById<GIGadgetSet>(setId);
}
std::shared_ptr<GIGadgetRarity> GadgetService::GetGadgetRarityById(const std::string& rarityId) const {
  return _gameItemService->GetGameItemById<GIGadgetRarity>(rarityId);
}
GadgetService::Drop GadgetService::GetGadgetDropByKey(const std::string& dropKey) const {
  const auto drop = _drops.find(dropKey);
  return drop == _drops.end() ? nullptr : drop->second;
}
std::string GadgetService::GetGadgetDropItemId(const std::string& rarityId, const std::string& setId) const {
  const Drop drop = GetGadgetDropByKey(GIGadgetDrop::GetKey(rarityId, setId));
  return drop ? drop->Id() : "";
}
std::vector<GadgetService::Drop> GadgetService::GetAllDropsList() const {
  std::vector<Drop> drops;
  for (const auto& [key, drop] : _drops) drops.push_back(drop);
  return drops;
}
int32_t GadgetService::GetOwnedAmountOfGadgetDrop(const GIGadgetDrop& drop) const {
  const auto gadgets = _gadgetsBySet.find(drop.SetId());
  if (gadgets == _gadgetsBySet.end()) return 0;
  return int32_t(std::ranges::count(gadgets->second, drop.RarityAndSetKey(), &PlayerItemGadget::DropKey));
}
int32_t GadgetService::GetOwnedAmountOfGadgetDrop(const PlayerItemGadget& gadget) const {
  const Drop drop = GetGadgetDropByKey(gadget.DropKey());
  return drop ? GetOwnedAmountOfGadgetDrop(*drop) : 0;
}

// ---- For the battle's log

std::string GadgetService::DescribeWorn(const std::string& characterId) const {
  std::string text = "\n     - Gadgets Equipped:";
  const Gadgets& worn = GetGadgetsEquippedByCharacter(characterId);
  if (worn.empty()) return text + "\n         + This character has no gadgets equipped.";
  for (size_t i = 0; i < worn.size(); ++i) {
    const Set set = GetGadgetSetById(worn[i]->GadgetSetId);
    const auto rarity = GetGadgetRarityById(worn[i]->GadgetRarityId);
    text +=
        StringUtils::TryFormat("\n         + Gadget {0}: Set Title = '{1}' | Rarity Name = '{2}'", int32_t(i + 1),
                               set ? Localized(set->GetLocalizationKey("TITLE")) : "", rarity ? rarity->Name() : "") +
        worn[i]->ToString();
  }
  return text;
}

}  // namespace Quib
