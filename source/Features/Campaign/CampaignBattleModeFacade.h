#pragma once

#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleModes/IStageInfo.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class ActInfo;
class BattleModeServiceOnline;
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

// The campaigns, from the choice of a stage to the rewards of its battle.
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
  virtual void SelectCampaign(const Campaign& campaign);  // and opens the screen with its chapters
  void SelectChapter(const std::shared_ptr<ChapterInfo>& chapter);
  void SelectAct(const std::shared_ptr<ActInfo>& act);
  // Returns the act that the chapter's screen shows first: the one chosen last, otherwise the first that isn't
  // completed, otherwise the last. Null: the chapter has no act to show.
  std::shared_ptr<ActInfo> ActToShow(const ChapterInfo& chapter) const;
  Campaign GetDailyChallengeCampaign() const;       // null: there is none today
  std::string GetNextValidCampaignUiState() const;  // after the shown one is completed and hidden
  // Called by the screens of a campaign: goes back if the server no longer lists it.
  void LeaveIfEnded(const CampaignInfo& campaign) const;
  Stage GetStageById(const std::string& stageId) const;
  void UpdateCampaignsInfo(Engine::Callback<void()> callback);
  Engine::Owned<Quib::ResourceSearchCampaignStages> ResourceSearchCampaignStages;  // which stages give which items

  // Null until the player has chosen.
  Campaign SelectedCampaign;
  std::shared_ptr<ChapterInfo> SelectedChapter;
  std::shared_ptr<ActInfo> SelectedAct;

  // ---- A battle

  void SelectCampaignStage(const Stage& stage);  // opens the team selection, or offers energy if the player lacks it
  void SelectStage(const Stage& stage);

  // ---- Wins without a battle

  int32_t GetMaxPossibleAutoWins(const StageInfo& stage) const;  // as often as the player can pay for the stage
  // The same, but if the player can't pay at all, a popup offers energy.
  int32_t GetMaxPossibleAutoWinsWithOwnedEnergyOrShowBuyEnergyPopup(const StageInfo& stage);
  void StageAutoWin(const Stage& stage);  // asks how often, if several wins are possible
  // Locks the screen until `finished` is called with the rewards. After a failure there may be none.
  void RequestAutoWins(const StageInfo& stage, int32_t count, RewardsListener finished);
  Engine::Event<const std::shared_ptr<IStageInfo>&, int16_t> AutoWinSucceededCallback;  // the number of wins

  // ---- For the screens of a stage

  int32_t GetRefreshCostForStage(const StageInfo* stage) const;  // gems
  bool RefreshStage(const Stage& stage);  // false: gems are missing, and a screen shows where to get them
  BattleFacade::Strengths MakeDefenders(const StageInfo& stage) const;  // as strong as in the battle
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

  // ---- The steps of a battle
  bool OnTeamSelectionCompleted(const Stage& stage, const std::shared_ptr<Team>& team);
  void RequestStartStage(Engine::Callback<void(const Client::TBattleParameters&)> started,
                         Engine::Callback<void()> refused);
  void StartBattle(const PreBattleParameters& parameters);
  void StartTutorialBattle();
  void NotifyEndCampaignStage(const std::shared_ptr<Battle::BattleInstance>& battle, int32_t stars, bool hasWon,
                              bool isSurrender, RewardsListener finished);
  void EndStage(EndedBattle battle, bool hasWon, RewardsListener finished);
  int32_t OwnedEnergy(const std::string& energyId) const;

  void ApplyAct(const std::shared_ptr<ActInfo>& act);

  // ---- Events that may open or close campaigns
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
  Stage _stage;  // of the running battle
  std::optional<ServerAlarm> _nextDay;
};

}  // namespace Quib
