// The lists of player items in a response. Those of stores, alliances and events are registered beside their classes.

#include "protocol/game_models.h"
#include "protocol/player_models.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Inventory/Items/PlayerItemGachaPrioritization.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Inventory/PlayerList.h"

namespace Quib {

using namespace Client;
using Owned = TListPlayerModelsResponse;

static void AddTitles(const Owned& response, PlayerList::Items& items) {
  const auto& titles = response.PlayerTitlesListResponse->PlayerTitlesList;
  if (titles.empty()) return;
  for (const std::string& title : titles[0].AvailableTitles) {
    items.push_back(std::make_shared<PlayerItem>(title, title, EPlayerItemType::PlayerTitle, 0));
  }
}

static void AddEnergies(const Owned& response, PlayerList::Items& items) {
  for (const TPlayerEnergy& energy : response.PlayerEnergyListResponse->PlayerEnergyList) {
    for (const TPlayerEnergyEntry& entry : energy.PlayerEnergies) {
      items.push_back(std::make_shared<PlayerItemGameEnergy>(entry));
    }
  }
}

static const PlayerList::Entry _lists[] = {
    PlayerList::From<&Owned::PlayerBankListResponse, &TListPlayerBankResponse::PlayerBankList, PlayerItemBank>(),
    PlayerList::From<&Owned::PlayerCharacterListResponse, &TListPlayerCharacterResponse::PlayerCharacterList,
                     PlayerItemCharacter>(),
    PlayerList::From<&Owned::PlayerCharacterPieceListResponse,
                     &TListPlayerCharacterPieceResponse::PlayerCharacterPieceList, EPlayerItemType::CharacterPiece>(),
    PlayerList::From<&Owned::PlayerCurrencyListResponse, &TListPlayerCurrencyResponse::PlayerCurrencyList,
                     EPlayerItemType::Currency>(),
    PlayerList::From<&Owned::PlayerAccountProgressionListResponse,
                     &TListPlayerAccountProgressionResponse::PlayerAccountProgressionList, PlayerItemExperience>(),
    PlayerList::From<&Owned::PlayerMaterialListResponse, &TListPlayerMaterialResponse::PlayerMaterialList,
                     EPlayerItemType::Material>(),
    PlayerList::From<&Owned::PlayerCounterPlayerPaymentListResponse,
                     &TListPlayerCounterPlayerPaymentResponse::PlayerCounterPlayerPaymentList,
                     PlayerItemPaymentCounter>(),
    PlayerList::From<&Owned::PlayerPotionListResponse, &TListPlayerPotionResponse::PlayerPotionList,
                     EPlayerItemType::Potion>(),
    PlayerList::From<&Owned::PlayerRegionListResponse, &TListPlayerRegionResponse::PlayerRegionList,
                     EPlayerItemType::Region>(),
    PlayerList::From<&Owned::PlayerTokenListResponse, &TListPlayerTokenResponse::PlayerTokenList,
                     EPlayerItemType::Token>(),
    PlayerList::From<&Owned::ScheduledPeriodicRewardListResponse,
                     &TListScheduledPeriodicRewardResponse::ScheduledPeriodicRewardList,
                     PlayerScheduledPeriodicReward>(),
    PlayerList::From<&Owned::PlayerDeliverySlotListResponse, &TListPlayerDeliverySlotResponse::PlayerDeliverySlotList,
                     PlayerItemDeliverySlot>(),
    PlayerList::From<&Owned::PlayerGachaPrioritizationListResponse,
                     &TListPlayerGachaPrioritizationResponse::PlayerGachaPrioritizationList,
                     PlayerItemGachaPrioritization>(),
    PlayerList::By<&AddTitles>(),
    PlayerList::By<&AddEnergies>(),
    PlayerList::From<&TListSharedModelsResponse::SharedCrateListResponse, &TListSharedCrateResponse::SharedCrateList,
                     PlayerItemCrate>(),
};

}  // namespace Quib
