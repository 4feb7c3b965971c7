#pragma once

#include "protocol/game_features.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

// The features of the game that open at a level of the player, their RequiredPlayerLevel.
namespace Quib {

struct GIAllianceUnlocker : CatalogueItem<Client::TAllianceFeature, GameItemType::AllianceUnlocker> {};
struct GIBankFeature : CatalogueItem<Client::TBankFeature, GameItemType::BankUnlocker> {};
struct GICompetitivePlayFeature
    : CatalogueItem<Client::TCompetitivePlayFeature, GameItemType::CompetitivePlayUnlocker> {};
struct GISoloStarCrateUnlocker : CatalogueItem<Client::TSoloCrateFeature, GameItemType::SoloStarCrateUnlocker> {};
struct GIZaphAllianceFeature : CatalogueItem<Client::TZaphAllianceFeature, GameItemType::ZaphAllianceFeatureUnlocker> {
};
struct GIArenaUnlocker : CatalogueItem<Client::TArenaFeature, GameItemType::ArenaTournamentsUnlocker> {};
struct GIStatBoostV1Unlocker : CatalogueItem<Client::TStatBoostFeature, GameItemType::StatBoostV1Unlocker> {};
struct GIStatBoostV2Unlocker : CatalogueItem<Client::TStatBoostFeatureV2, GameItemType::StatBoostV2Unlocker> {};
struct GIAllianceWarsUnlocker : CatalogueItem<Client::TAllianceWarsFeature, GameItemType::AllianceWarsUnlocker> {};
struct GIGiftGrabUnlocker : CatalogueItem<Client::TGiftGrabFeature, GameItemType::GiftGrabUnlocker> {};
struct GIGadgetsUnlocker : CatalogueItem<Client::TGadgetsFeature, GameItemType::GadgetsUnlocker> {};
struct GITeamTabsUnlocker : CatalogueItem<Client::TTeamsFeature, GameItemType::TeamTabsUnlocker> {};
struct GIIdleMissionUnlocker : CatalogueItem<Client::TIdleMissionFeature, GameItemType::IdleMissionUnlocker> {};

// In the order of their icons.
inline constexpr GameItemType LevelUpUnlockers[] = {
    GIAllianceUnlocker::List,      GIBankFeature::List,         GICompetitivePlayFeature::List,
    GISoloStarCrateUnlocker::List, GIZaphAllianceFeature::List, GIArenaUnlocker::List,
    GIStatBoostV1Unlocker::List,   GIStatBoostV2Unlocker::List, GIAllianceWarsUnlocker::List,
    GIGiftGrabUnlocker::List,      GIGadgetsUnlocker::List,     GITeamTabsUnlocker::List,
    GIIdleMissionUnlocker::List};

}  // namespace Quib
