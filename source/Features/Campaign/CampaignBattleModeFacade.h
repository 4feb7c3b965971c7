#pragma once

#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleModes/IStageInfo.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class ActInfo;
class CampaignInfo;
class ChapterInfo;
class GlobalTimeFacade;
class InventoryFacade;
class LocalizationService;
class ResourceSearchCampaignStages;
class RewardPopupFacade;
class StageInfo;
class StoreFacade;
class StoreLinkFacade;
class StoreProductViewData;
enum class ELockReason : int32_t;

// The campaigns, as the player fights his way through them: from the choice of a stage to what its battle brings.
class CampaignBattleModeFacade : public Engine::Object {
 public:
  using Campaign = std::shared_ptr<CampaignInfo>;
  using Stage = std::shared_ptr<StageInfo>;

  CampaignBattleModeFacade(Engine::Ref<BattleModeServiceOnline> battleModeService,
                           Engine::Ref<GlobalTimeFacade> globalTimeFacade, Engine::Ref<InventoryFacade> inventoryFacade,
                           Engine::Ref<TeamSelectionFacade> teamSelectionFacade,
                           Engine::Ref<StoreLinkFacade> storeLinkFacade,
                           Engine::Ref<LocalizationService> localizationService,
                           Engine::Ref<RewardPopupFacade> rewardPopupFacade, Engine::Ref<BattleFacade> battleFacade,
                           Engine::Ref<GameItemFacade> gameItemFacade, Engine::Ref<StoreFacade> storeFacade);
  ~CampaignBattleModeFacade() override;

  // ---- Campaigns, chapters, acts

  virtual const std::vector<Campaign>& Campaigns() const;
  virtual void SelectCampaign(const Campaign& campaign);  // and shows its chapters
  void SelectChapter(const std::shared_ptr<ChapterInfo>& chapter);
  void SelectAct(const std::shared_ptr<ActInfo>& act);
  // Which act its screen shows first: where the player fights, else the one chosen last, else the first that he hasn't
  // completed. None: the chapter has none that shows.
  std::shared_ptr<ActInfo> ActToShow(const ChapterInfo& chapter) const;
  Campaign GetDailyChallengeCampaign() const;       // none: there is none today
  std::string GetNextValidCampaignUiState() const;  // when what is shown is done, and hidden from now on
  // For the screens of a campaign: a step back, once the server no longer lists it.
  void LeaveIfEnded(const CampaignInfo& campaign) const;
  Stage GetStageById(const std::string& stageId) const;
  void UpdateCampaignsInfo(Engine::Callback<void()> callback);
  Engine::Owned<Quib::ResourceSearchCampaignStages> ResourceSearchCampaignStages;  // which bring what

  // None before the player has chosen.
  Campaign SelectedCampaign;
  std::shared_ptr<ChapterInfo> SelectedChapter;
  std::shared_ptr<ActInfo> SelectedAct;
  Stage CurrentStage;  // that the player is about to fight for, or does

  // ---- A battle

  void SelectCampaignStage(const Stage& stage);  // if the player has the energy
  void SelectStage(const Stage& stage);
  void CancelCurrentStage() { CurrentStage = nullptr; }

  // ---- Wins without a battle

  int32_t GetMaxPossibleAutoWins(const StageInfo& stage) const;  // how often the player can pay for the stage
  // If he can't at all, the popup opens that sells the energy.
  int32_t GetMaxPossibleAutoWinsWithOwnedEnergyOrShowBuyEnergyPopup(const StageInfo& stage);
  void StageAutoWin(const Stage& stage);
  Engine::Event<const std::shared_ptr<IStageInfo>&, int16_t> AutoWinSucceededCallback;  // how often the player has won

  // ---- What screens tell of a stage

  int32_t GetRefreshCostForStage(const StageInfo* stage) const;  // gems
  bool RefreshStage(const Stage& stage);  // false: the player has too few, and is led to the store
  BattleFacade::Strengths MakeDefenders(const StageInfo& stage) const;  // as they will fight
  std::string GetMatchTitle(const StageInfo& stage) const;              // "Battle 3"
  std::string GetStageUnlockDescription(const StageInfo& stage) const;  // "": it is open
  void GetStoreOfferEventsForCampaign(const std::string& campaignId, std::vector<std::string>& offers) const;
  std::shared_ptr<StoreProductViewData> FindStoreOfferCardForCampaign(const std::string& campaignId) const;
  std::shared_ptr<StoreProductViewData> FindStoreOfferCardForAct(const ActInfo& act) const;
  std::shared_ptr<StoreProductViewData> FindFirstActiveStoreOfferCard(const std::vector<std::string>& offers) const;

 protected:
  CampaignBattleModeFacade();

 private:
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;

  // ---- The road of a battle
  bool OnTeamSelectionCompleted(const Stage& stage, const std::shared_ptr<Team>& team);
  void RequestStartStage(Engine::Callback<void(const Client::TBattleParameters&)> started,
                         Engine::Callback<void()> refused);
  void StartBattle(const PreBattleParameters& parameters);
  void StartTutorialBattle();
  void NotifyEndCampaignStage(const std::shared_ptr<Battle::BattleInstance>& battle, int32_t stars, bool hasWon,
                              bool isSurrender, RewardsListener finished);
  void EndStage(const std::shared_ptr<Battle::BattleInstance>& battle, int32_t stars, bool hasWon, bool isSurrender,
                RewardsListener finished);
  int32_t OwnedEnergy(const std::string& energyId) const;

  void TakeAct(const std::shared_ptr<ActInfo>& act);

  // ---- What may open or close them
  void ListenForChanges();
  void RequestCampaignUpdateIfChanged(ELockReason reason, const Engine::Any& data);
  void WaitForNextDay();

  Engine::Ref<BattleModeServiceOnline> _battleModeService;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<TeamSelectionFacade> _teamSelectionFacade;
  Engine::Ref<StoreLinkFacade> _storeLinkFacade;
  Engine::Ref<LocalizationService> _localizationService;
  Engine::Ref<RewardPopupFacade> _rewardPopupFacade;
  Engine::Ref<BattleFacade> _battleFacade;
  Engine::Ref<GameItemFacade> _gameItemFacade;
  Engine::Ref<StoreFacade> _storeFacade;
  BattleFacade::Teams _teams;  // of the battle that is fought
  std::optional<ServerAlarm> _nextDay;
};

}  // namespace Quib
