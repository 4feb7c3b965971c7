// Most lists of the catalogue. The others are registered beside the classes of their models.

#include "protocol/game_models.h"
#include "protocol/player_gadgets.h"
#include "source/Game/Catalogue/ModelList.h"
#include "source/Game/Catalogue/Models/GIAccountExperience.h"
#include "source/Game/Catalogue/Models/GIAlliance.h"
#include "source/Game/Catalogue/Models/GIAsset.h"
#include "source/Game/Catalogue/Models/GIBank.h"
#include "source/Game/Catalogue/Models/GIBattleConfig.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterConfig.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Catalogue/Models/GIExperience.h"
#include "source/Game/Catalogue/Models/GIExternalPriceReferences.h"
#include "source/Game/Catalogue/Models/GIGacha.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Catalogue/Models/GIGadgetRarity.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Catalogue/Models/GIGameEnergy.h"
#include "source/Game/Catalogue/Models/GIGenericItem.h"
#include "source/Game/Catalogue/Models/GILevelCurve.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Catalogue/Models/GILocalNotification.h"
#include "source/Game/Catalogue/Models/GIPeriodicReward.h"
#include "source/Game/Catalogue/Models/GIPlayerProgression.h"
#include "source/Game/Catalogue/Models/GIPlayerTitle.h"
#include "source/Game/Catalogue/Models/GIProducts.h"
#include "source/Game/Catalogue/Models/GIRaid.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"
#include "source/Game/Catalogue/Models/GITutorialConfig.h"

namespace Quib {

using namespace Client;
using Lists = TListModelsResponse;

static const ModelList::Entry _lists[] = {
    ModelList::From<&Lists::BankListResponse, &TListBankResponse::BankList, GIBank>(),
    ModelList::From<&Lists::PeriodicRewardTypeListResponse, &TListPeriodicRewardTypeResponse::PeriodicRewardTypeList,
                    GIPeriodicReward>(),
    ModelList::From<&Lists::AccountExperienceListResponse, &TListAccountExperienceResponse::AccountExperienceList,
                    GIAccountExperience>(),
    ModelList::From<&Lists::CharacterListResponse, &TListCharacterResponse::CharacterList, GICharacter>(),
    ModelList::From<&Lists::CharacterPieceListResponse, &TListCharacterPieceResponse::CharacterPieceList,
                    GICharacterPiece>(),
    ModelList::From<&Lists::MaterialListResponse, &TListMaterialResponse::MaterialList, GIMaterial>(),
    ModelList::From<&Lists::PotionListResponse, &TListPotionResponse::PotionList, GIPotion>(),
    ModelList::From<&Lists::TokenListResponse, &TListTokenResponse::TokenList, GIToken>(),
    ModelList::From<&Lists::CurrencyListResponse, &TListCurrencyResponse::CurrencyList, GICurrency>(),
    ModelList::From<&Lists::RegionListResponse, &TListRegionResponse::RegionList, GIRegion>(),
    ModelList::From<&Lists::AccountProgressionListResponse, &TListAccountProgressionResponse::AccountProgressionList,
                    GIPlayerProgression>(),
    ModelList::From<&Lists::LevelCurveListResponse, &TListLevelCurveResponse::LevelCurveList, GILevelCurve>(),
    ModelList::From<&Lists::CompetitivePlayConfigListResponse,
                    &TListCompetitivePlayConfigResponse::CompetitivePlayConfigList, GIBattleConfig>(),
    ModelList::From<&Lists::GenericItemListResponse, &TListGenericItemResponse::GenericItemList, GIGenericItem>(),
    ModelList::From<&Lists::CharacterConfigListResponse, &TListCharacterConfigResponse::CharacterConfigList,
                    GICharacterConfig>(),
    ModelList::From<&Lists::ExternalPriceReferencesListResponse,
                    &TListExternalPriceReferencesResponse::ExternalPriceReferencesList, GIExternalPriceReferences>(),
    ModelList::From<&Lists::CrateListResponse, &TListCrateResponse::CrateList, GICrate>(),
    ModelList::From<&Lists::GachaListResponse, &TListGachaResponse::GachaList, GIGacha>(),
    ModelList::From<&Lists::ConsumePotionRecipeListResponse, &TListConsumePotionRecipeResponse::ConsumePotionRecipeList,
                    GIRecipeConsumePotion>(),
    ModelList::From<&Lists::UnlockCharacterRecipeListResponse,
                    &TListUnlockCharacterRecipeResponse::UnlockCharacterRecipeList, GIRecipeUnlockCharacter>(),
    ModelList::From<&Lists::UpgradeCharacterLevelRecipeListResponse,
                    &TListUpgradeCharacterLevelRecipeResponse::UpgradeCharacterLevelRecipeList,
                    GIRecipeUpgradeCharacterLevel>(),
    ModelList::From<&Lists::UpgradeCharacterQualityRecipeListResponse,
                    &TListUpgradeCharacterQualityRecipeResponse::UpgradeCharacterQualityRecipeList,
                    GIRecipeUpgradeCharacterQuality>(),
    ModelList::From<&Lists::InstantOpenCrateRecipeListResponse,
                    &TListInstantOpenCrateRecipeResponse::InstantOpenCrateRecipeList, GIRecipeInstantOpenCrate>(),
    ModelList::From<&Lists::OpenCrateRecipeListResponse, &TListOpenCrateRecipeResponse::OpenCrateRecipeList,
                    GIRecipeOpenCrate>(),
    ModelList::From<&Lists::UpgradePlayerLevelRecipeListResponse,
                    &TListUpgradePlayerLevelRecipeResponse::UpgradePlayerLevelRecipeList, GIRecipeUpgradePlayerLevel>(),
    ModelList::From<&Lists::OpenGachaRecipeListResponse, &TListOpenGachaRecipeResponse::OpenGachaRecipeList,
                    GIRecipeOpenGacha>(),
    ModelList::From<&Lists::UpgradeCharacterEvolutionRecipeListResponse,
                    &TListUpgradeCharacterEvolutionRecipeResponse::UpgradeCharacterEvolutionRecipeList,
                    GIRecipeCharacterEvolution>(),
    ModelList::From<&Lists::RewardedLevelCurveListResponse, &TListRewardedLevelCurveResponse::RewardedLevelCurveList,
                    GIExperience>(),
    ModelList::From<&Lists::TransactionProductListResponse, &TListTransactionProductResponse::TransactionProductList,
                    GITransactionProduct>(),
    ModelList::From<&Lists::ConversionProductListResponse, &TListConversionProductResponse::ConversionProductList,
                    GIConversionProduct>(),
    ModelList::From<&Lists::AdvertisingProductListResponse, &TListAdvertisingProductResponse::AdvertisingProductList,
                    GIOfferwallProduct>(),
    ModelList::From<&Lists::AssetListResponse, &TListAssetResponse::AssetList, GIAsset>(),
    ModelList::From<&Lists::RaidListResponse, &TListRaidResponse::RaidList, GIRaid>(),
    ModelList::From<&Lists::StoreOffersLiveOpsEventListResponse,
                    &TListStoreOffersLiveOpsEventResponse::StoreOffersLiveOpsEventList, GIStoreOfferEvent>(),
    ModelList::From<&Lists::NewWheelsLiveOpsEventListResponse,
                    &TListNewWheelsLiveOpsEventResponse::NewWheelsLiveOpsEventList, GIGachaEvent>(),
    ModelList::From<&Lists::CrateInjectionLiveOpsEventListResponse,
                    &TListCrateInjectionLiveOpsEventResponse::CrateInjectionLiveOpsEventList, GICrateInjectionEvent>(),
    ModelList::From<&Lists::MerchandisingLiveOpsEventListResponse,
                    &TListMerchandisingLiveOpsEventResponse::MerchandisingLiveOpsEventList, GIMerchandisingEvent>(),
    ModelList::From<&Lists::CampaignLiveOpsEventListResponse,
                    &TListCampaignLiveOpsEventResponse::CampaignLiveOpsEventList, GICampaignEvent>(),
    ModelList::From<&Lists::CarouselBannerLiveOpsEventListResponse,
                    &TListCarouselBannerLiveOpsEventResponse::CarouselBannerLiveOpsEventList, GICarouselEvent>(),
    ModelList::From<&Lists::AllianceCrateLiveOpsEventListResponse,
                    &TListAllianceCrateLiveOpsEventResponse::AllianceCrateLiveOpsEventList, GIAllianceEvent>(),
    ModelList::From<&Lists::CreateAllianceRecipeListResponse,
                    &TListCreateAllianceRecipeResponse::CreateAllianceRecipeList, GIRecipeCreateAlliance>(),
    ModelList::From<&Lists::AllianceListResponse, &TListAllianceResponse::AllianceList, GIAlliance>(),
    ModelList::From<&Lists::AllianceConfigListResponse, &TListAllianceConfigResponse::AllianceConfigList,
                    GIAllianceConfig>(),
    ModelList::From<&Lists::NotificationContentListResponse, &TListNotificationContentResponse::NotificationContentList,
                    GINotificationContent>(),
    ModelList::From<&Lists::LocalNotificationListResponse, &TListLocalNotificationResponse::LocalNotificationList,
                    GILocalNotification>(),
    ModelList::From<&Lists::TutorialConfigListResponse, &TListTutorialConfigResponse::TutorialConfigList,
                    GITutorialConfig>(),

    ModelList::From<&TListGameEnergyResponse::GameEnergyReponse, GIGameEnergy>(),
    ModelList::From<&TListGameTitleResponse::GameTitleList, GIPlayerTitle>(),

    ModelList::From<&TListPlayerGadgetsResponse::GadgetRarities, GIGadgetRarity>(),
    ModelList::From<&TListPlayerGadgetsResponse::GadgetSets, GIGadgetSet>(),
    ModelList::From<&TListPlayerGadgetsResponse::GadgetDrops, GIGadgetDrop>(),
};

}  // namespace Quib
