#pragma once

#include "source/Battle/Score/ScoringRules.h"
#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Features/Arena/ArenaTournamentContexts.h"
#include "source/Features/Arena/Lobby/BaseArenaTournamentViewModel.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterHighlightedTagManager.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

enum class ETournamentUpdateType : int32_t;

ENUM(ETournamentLobbyViewState, InvalidViewState = -1, SearchingForOpponents = 0, ReadyToBattle = 1,
     PlayerBattlesDone = 2, Claimable = 3, Claimed = 4);

// The page of a tournament in which the player takes part: the pool's ranking, the rewards of the player's place, the
// defending team, and the buttons for battles and rewards.
class ArenaTournamentLobbyViewModel : public BaseArenaTournamentViewModel, public ICharacterTagger {
 public:
  PropertyBinding<ETournamentLobbyViewState> ViewState;
  PropertyBinding<ETournamentState> TournamentState;
  PropertyBinding<bool> IsLoadingDynamicContent;  // until the ranking is loaded

  // ---- The tournament
  PropertyBinding<std::string> TitleLocKey, Description;  // keys
  PropertyBinding<bool> IsSpecialEvent;
  PropertyBinding<std::vector<std::shared_ptr<Battle::IScoringRule>>> ScoringRules;
  PropertyBinding<RawImageBindingSetup> PointsImagePath;

  // ---- The time that is left, and the battles
  PropertyBinding<bool> ShowTimer, BattleButtonInteractive;
  PropertyBinding<std::string> Timer, TimerLabel, BottomShortMessage, SegmentBarLabel;
  PropertyBinding<int32_t> TotalAttackedAndDefendedBattles;
  PropertyBinding<bool> ActivateBattleLogButton, ActivateBattleLogNotification;

  // ---- The players of the pool, and the player's defenders
  PropertyBinding<std::vector<TournamentLobbyCompetitorContext>> Competitors;
  PropertyBinding<std::vector<std::shared_ptr<CharacterDataInfo>>> DefensiveTeam;
  PropertyBinding<int32_t> DefensiveTeamPower;

  // ---- The rewards
  PropertyBinding<std::string> RewardsTitle;
  PropertyBinding<bool> EnableRewardElo;
  PropertyBinding<std::shared_ptr<GIModel>> RewardEloItem;  // masks
  PropertyBinding<std::string> RewardEloAmount;
  PropertyBinding<Engine::Color> RewardEloTextColor;
  PropertyBinding<bool> HasMilestones;
  PropertyBinding<std::string> MilestonesTitle, MilestoneScore;
  PropertyBinding<float> MilestoneBarPercent;

  void OnShow() override;
  void OnHide() override;
  const std::vector<std::string>& TaggedCharacterIds() const override { return _taggedCharacterIds; }

  // ---- Commands
  void OnBattleButtonPressed();
  void OnBattleLogButtonPressed();
  void OnClaimButtonPressed();
  void OnMasksClick();
  void OnInfoButtonPressed();
  void OnMilestoneButtonPressed();
  void OnRewardButtonPressed();

 protected:
  bool _mustKeepPreviousContextWhenNull() const override { return true; }

 private:
  using Tournament = std::shared_ptr<ArenaTournamentInfo>;

  void OnTournamentUpdated(const Tournament& tournament, ETournamentUpdateType kind);
  void HandleTournamentChanged();  // also called when it was removed
  void StopListening();
  void OnBattleDefended(const Tournament& tournament);
  void OnAfterViewStateChange(const std::string& previous, const std::string& current, int32_t layer,
                              const Engine::Any& context);
  void RefreshTournaments();

  void UpdateFixedContent();
  void UpdateDynamicContent();
  void UpdateCompetitors();
  void UpdateDefenders();
  void SetupPlayerRankRewards();
  void UpdateMasksOnCurrentRank();
  void SetupMilestones(int64_t playerScore);
  void SetupEnd();
  void SetupTimer();
  void HandleTimeOver();
  void ShowTournamentOver(const std::string& title, const std::string& text);  // keys

  Engine::Color _eloRewardPositiveColor{0, 0, 0, 1}, _eloRewardNegativeColor{1, 0, 0, 1};
  std::vector<std::string> _taggedCharacterIds;
  ServerCountdown _clock{Timer, Engine::Bind<&ArenaTournamentLobbyViewModel::HandleTimeOver>(this)};
  DESCRIBED(ArenaTournamentLobbyViewModel)
};

}  // namespace Quib
