#include "source/Features/ResourceSearch/Find/FindResourcesPopupItemViewModel.h"

#include "engine/core/Text.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Home/UIStateResolver.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/LocalizationFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(FindResourcesPopupItemViewModel, InitializableViewModel, TypeIndex, Title, Description, RegionName, Image,
         EnableBundleCampaignRawStoreIcon, EnableDownloadableStoreIcon, EnableRawImageStoreIcon, RawImagePath,
         DownloadableRawImagePath, RawImageSetup, CrateRarity, EnableCrateTimer, CrateTimer, CharacterGameItem,
         TazoIndex, CharacterRarity, OnClickGo, _cratesStoreKey, _toonsStoreKey, _characterTasksKey, _zaphWheelKey,
         _campaignActKey, _campaignStageKey, _storeKey);

static int32_t LayoutOf(ESourceType type) {
  using enum ESourceType;
  return type == None ? 0 : type < CrateStore ? int32_t(type) : 4;
}

void FindResourcesPopupItemViewModel::OnShow() {
  ViewModelOf::OnShow();
  ClearBindings();
  if (!_data) return;
  TypeIndex = LayoutOf(_data->Type);
  switch (_data->Type) {
    case ESourceType::None:
      return;
    case ESourceType::Crate:
      return ShowCrate();
    case ESourceType::CharacterTask:
      return ShowMission();
    case ESourceType::Gacha:
      return ShowWheel();
    case ESourceType::CampaignStage:
      return ShowStage();
    case ESourceType::CrateStore:
      return ShowStore(_cratesStoreKey);
    case ESourceType::ToonStore:
      return ShowStore(_data->TitleKey.empty() ? _toonsStoreKey : _data->TitleKey);
    case ESourceType::StoreProduct:
      return ShowProduct();
    case ESourceType::EventLeaderboard:
      return ShowLeaderboard();
    case ESourceType::ReverseLookupFallback:
    case ESourceType::Arena:
    case ESourceType::AllianceWars:
      return ShowPlace();
  }
}

void FindResourcesPopupItemViewModel::OnHide() {
  if (_data && _data->Type == ESourceType::Gacha) {
    The<GachaFacade>()->OnIconTagConfigUpdated.Remove(
        Engine::Bind<&FindResourcesPopupItemViewModel::ShowWheelIcon>(this));
  }
  _clock.Clear();
  _league.Dispose();
  ViewModelOf::OnHide();
}

void FindResourcesPopupItemViewModel::ShowPicture(std::string path) {
  EnableBundleCampaignRawStoreIcon = true;
  RawImagePath = std::move(path);
}

// ---- Crates, missions, wheels and stages

static std::shared_ptr<CrateDataInfo> CrateIn(const ItemSource& source) {
  const auto bank = source.RelatedItems.empty() ? nullptr : source.RelatedItems[0];
  const auto info = bank ? The<BankFacade>()->GetBankById(bank->Id()) : nullptr;
  return info ? info->GetCrate() : nullptr;
}

void FindResourcesPopupItemViewModel::ShowCrate() {
  const auto crate = CrateIn(*_data);
  const auto kind = std::dynamic_pointer_cast<GICrate>(_data->Source);
  if (!crate || !kind) return;
  Title = Localized(LocalizationFacade::NameKeyOf(*kind));
  CrateRarity = int32_t(kind->Rarity());
  Image = kind;
  EnableCrateTimer = true;
  _clock.Set(The<GlobalTimeFacade>()->ServerTime() + int64_t(crate->TimeToOpenInSeconds()) * 1000);
}

void FindResourcesPopupItemViewModel::ShowMission() {
  const auto character = std::dynamic_pointer_cast<GICharacter>(_data->Source);
  if (!character) return;
  Title = Localized(_characterTasksKey);
  if (!_data->RelatedItems.empty()) {
    Description = Localized(Engine::ToLower(character->Name() + "_" + _data->RelatedItems[0]->Name()));
  }
  Image = character;
  CharacterGameItem = character;
  CharacterRarity = character->Rarity();
  TazoIndex = The<CharacterFacade>()->GetTazoIndexByCharacterId(character->Id(), 0);
}

void FindResourcesPopupItemViewModel::ShowWheel() {
  const auto wheels = The<GachaFacade>();
  Title = Localized(_zaphWheelKey);
  Description = Localized(wheels->GetGachaTagByGachaId(_data->Source->Id()) + "_name");
  ShowWheelIcon();
  wheels->OnIconTagConfigUpdated.Add(Engine::Bind<&FindResourcesPopupItemViewModel::ShowWheelIcon>(this));
}
void FindResourcesPopupItemViewModel::ShowWheelIcon() {
  const auto wheels = The<GachaFacade>();
  ShowPicture(wheels->GetIconPathFromTag(wheels->GetGachaTagByGachaId(_data->Source->Id())));
}

void FindResourcesPopupItemViewModel::ShowStage() {
  const auto stage = _data->Source ? The<CampaignBattleModeFacade>()->GetStageById(_data->Source->Id()) : nullptr;
  if (!stage || !stage->GameItem()) return;
  const auto& stages = stage->Act->Stages;
  Title = Localized(_campaignActKey, stage->Act->Number());
  Description = Localized(_campaignStageKey, int32_t(std::ranges::find(stages, stage) - stages.begin()) + 1);
  RegionName = Localized(stage->GameItem()->RelatedRegion());
  const auto act = stage->Act->GameItem();
  ShowPicture(act ? The<AssetFacade>()->GetMappedAssetEnginePath(*act, EAssetType::FindResources,
                                                                 "Assets/UI/Textures/Campaign/")
                  : "");
}

// ---- Stores

static std::string ShopPicture(const std::shared_ptr<GIModel>& item) {
  const auto* seen = dynamic_cast<const GIBaseItem*>(item.get());
  return seen ? The<AssetFacade>()->GetMappedAssetEnginePath(*seen, EAssetType::Icon,
                                                             AssetBundlePaths::ShopIconsLocalPath)
              : "";
}

void FindResourcesPopupItemViewModel::ShowStore(const std::string& title) {
  if (!_data->Source || !_data->SourcePlayerModel) return;
  Title = Localized(title);
  Description = Localized(_data->Source->Name());
  ShowPicture(ShopPicture(_data->Source));
}

void FindResourcesPopupItemViewModel::ShowProduct() {
  if (!_data->Source) return;
  const std::string key = _data->Source->GetLocalizationKey("TITLE");
  Title = Localized(_data->TitleKey.empty() ? _storeKey : _data->TitleKey);
  Description = Localized(key.empty() ? _data->Source->Name() : key);
  if (_data->IconUrl.empty()) return ShowPicture(ShopPicture(_data->Source));
  EnableDownloadableStoreIcon = true;
  DownloadableRawImagePath = _data->IconUrl;
}

// ---- Contests, and places that only the server knows

void FindResourcesPopupItemViewModel::ShowLeaderboard() {
  const auto config = _data->LeaderboardEventInfo ? _data->LeaderboardEventInfo->Config : nullptr;
  if (!config) return;
  Title = Localized(config->NameLocKey);
  Description = Localized(config->DescriptionLocKey);
  EnableRawImageStoreIcon = true;
  const auto* league = config->DefaultLeague();
  if (!league) return;
  EventLeaderboardFacade::LoadEventLeaderboardLeagueAssets(
      _league, The<AssetFacade>()->GetAssetEnginePath(league->AssetObjectId),
      Engine::Bind<&FindResourcesPopupItemViewModel::ShowLeague>(this));
}
void FindResourcesPopupItemViewModel::ShowLeague(const LeaderboardLeagueAssets& assets, const std::string&) {
  if (assets.Pallete) {
    RawImageSetup = Quib::RawImageBindingSetup{ERawImageBindingState::On, assets.Pallete->MainImage};
  }
}

void FindResourcesPopupItemViewModel::ShowPlace() {
  Title = Localized(_data->TitleKey);
  Description = Localized(_data->DescriptionKey);
  ShowPicture(_data->IconUrl);
}

// ---- The button that leads there

static void GoToBankOf(const ItemSource& source) {
  const auto bank = source.RelatedItems.empty() ? nullptr : source.RelatedItems[0];
  if (bank && std::dynamic_pointer_cast<PlayerItemBank>(The<InventoryFacade>()->GetItem(bank->Id()))) {
    UIStateResolver::GoToBankManager();
  }
}

void FindResourcesPopupItemViewModel::OnClickGo() {
  if (!_data) return;
  const auto source = _data;  // copied, because leaving the screen clears this card
  Morvent::UIManager::Instance().DisableLayer(1);
  switch (source->Type) {
    case ESourceType::None:
    case ESourceType::CharacterTask:
      return;
    case ESourceType::Crate:
      return GoToBankOf(*source);
    case ESourceType::Gacha:
      return UIStateResolver::GotoGacha(The<GachaFacade>()->GetGachaTagByGachaId(source->Source->Id()));
    case ESourceType::CrateStore:
    case ESourceType::ToonStore:
    case ESourceType::StoreProduct:
      if (const auto store = std::dynamic_pointer_cast<PlayerItemStore>(source->SourcePlayerModel)) {
        UIStateResolver::GoToStore(store);
      }
      return;
    case ESourceType::CampaignStage:
      return UIStateResolver::GoToStageRelatedAct(source->Source->Id());
    case ESourceType::ReverseLookupFallback:
      return DeepLinkManager::Instance().OpenUri(source->DeepLink);
    case ESourceType::EventLeaderboard:
      return UIStateResolver::GoToEventLeaderboard(source->LeaderboardEventInfo);
    case ESourceType::Arena:
      return UIStateResolver::GoToTournamentHub();
    case ESourceType::AllianceWars:
      return UIStateResolver::GoToAllianceWarsHomeSlot();
  }
}

}  // namespace Quib
