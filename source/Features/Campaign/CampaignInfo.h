#pragma once

#include "source/Features/BattleModes/IStageInfo.h"
#include "source/Features/Campaign/CampaignModels.h"

// The player's progress in each campaign. Newer responses of the server update these objects in place.
namespace Quib {

namespace Client {
enum class TELockReason : int32_t;
struct TActInfo;
struct TCampaignInfo;
struct TChapterInfo;
struct TPlayerCampaignStatus;
struct TStageInfo;
struct TUnlockStatus;
}  // namespace Client
class CampaignInfo;
class LiveOpsEventFacade;

struct UnlockStatus {
  bool Enabled = false;
  std::vector<ELockReason> LockReasons;  // there may be some although it is enabled

  UnlockStatus() = default;
  explicit UnlockStatus(const Client::TUnlockStatus& record);
  bool IsLockedBy(ELockReason reason) const { return std::ranges::find(LockReasons, reason) != LockReasons.end(); }
  static ELockReason MakeReason(Client::TELockReason reason);
};

class BaseCampaignEntity : public Engine::Object {
 public:
  UnlockStatus Status;
  bool JustUnlocked = false;  // until the screen has shown that it has opened
  int32_t Priority = 0;       // sorts it among its siblings

  void ResetJustUnlockedFlag() { JustUnlocked = false; }
  // True if the event in `data` may fulfil or break a requirement of that kind, of this entity or of one below it.
  virtual bool HasUnlockRequirementChanged(ELockReason reason, const Engine::Any& data) const;

 protected:
  explicit BaseCampaignEntity(std::string itemId) : _itemId(std::move(itemId)) {}
  void UpdateStatus(const Client::TUnlockStatus& record);
  virtual std::shared_ptr<GIBaseCampaignItem> Model() const = 0;
  std::shared_ptr<GIModel> FindModel() const;  // logs once if the catalogue lacks it

  const std::string _itemId;

 private:
  bool _hasStatus = false;
  mutable bool _nullGameItemErrorAlreadyShown = false;
};

template <class T>
class TypedCampaignEntity : public BaseCampaignEntity {
 public:
  std::shared_ptr<T> GameItem() const { return std::dynamic_pointer_cast<T>(FindModel()); }  // null if unknown

 protected:
  using BaseCampaignEntity::BaseCampaignEntity;
  std::shared_ptr<GIBaseCampaignItem> Model() const override { return GameItem(); }
};

class StageInfo : public TypedCampaignEntity<GIStage>, public IStageInfo {
 public:
  const Engine::Ref<class ActInfo> Act;
  int32_t MaximumStarCount = 0;  // the player's best result; 0: never won
  int32_t RemainingCompletionsInPeriod = 0;
  int32_t RefreshesInPeriod = 0;  // paid refreshes

  StageInfo(Engine::Ref<ActInfo> act, const Client::TStageInfo& record);
  void Update(const Client::TStageInfo& record);

  const std::string& StageId() const { return _itemId; }
  bool AlreadyBeatenStage() const { return MaximumStarCount > 0; }
  std::shared_ptr<StageRestrictions> Restrictions() const;  // null: any character may fight
  bool HasRestrictions() const { return Restrictions() != nullptr; }
  std::string GetRewardHashReference() const;  // for the next victory; "": none
  // Stores the reward of a victory now: when the end screen asks for it, the stage already counts as won.
  void BeginBattle() { _rewardOfBattle = GetRewardHashReference(); }

  std::string GetEndMatchUIState() const override;
  std::string GetRegionId() const override;
  std::vector<std::string> GetAttackerInjectedSkills() const override;
  std::vector<std::string> GetRewardsHashReference(int32_t starCount) const override;
  bool FillsStarCrate() const override { return false; }
  std::string GetStageId() const override { return StageId(); }

 private:
  std::string _rewardOfBattle;
};

class ActInfo : public TypedCampaignEntity<GIAct>, public std::enable_shared_from_this<ActInfo> {
 public:
  const Engine::Ref<class ChapterInfo> Chapter;
  std::vector<std::shared_ptr<StageInfo>> Stages;

  ActInfo(Engine::Ref<ChapterInfo> chapter, const Client::TActInfo& record);
  void Update(const Client::TActInfo& record);
  const std::string& ActId() const { return _itemId; }
  int32_t Number() const;         // counted in its chapter, from 1
  bool IsCompleted() const;       // the player has beaten each stage
  size_t CountWonStages() const;  // won stages before the first one that isn't won
  bool HasUnlockRequirementChanged(ELockReason reason, const Engine::Any& data) const override;
};

class ChapterInfo : public TypedCampaignEntity<GIChapter>, public std::enable_shared_from_this<ChapterInfo> {
 public:
  const Engine::Ref<CampaignInfo> Campaign;
  std::vector<std::shared_ptr<ActInfo>> Acts;
  int32_t EarnedStars = 0, TotalStars = 0;
  int32_t ChallengeRemainingCompletions = 0;  // below 0: the chapter is no challenge
  bool DisabledByCompletion = false;          // the chapter is completed, and hidden from now on

  ChapterInfo(Engine::Ref<CampaignInfo> campaign, const Client::TChapterInfo& record);
  void Update(const Client::TChapterInfo& record);
  const std::string& ChapterId() const { return _itemId; }
  bool IsChallenge() const { return ChallengeRemainingCompletions >= 0; }
  bool HasUnlockRequirementChanged(ELockReason reason, const Engine::Any& data) const override;
};

class CampaignInfo : public TypedCampaignEntity<GICampaign>, public std::enable_shared_from_this<CampaignInfo> {
 public:
  std::vector<std::shared_ptr<ChapterInfo>> Chapters;
  int32_t EarnedStars = 0, TotalStars = 0;
  int64_t NextResetTime = 0;  // server time in milliseconds
  bool DisabledByCompletion = false;

  CampaignInfo(const Client::TCampaignInfo& record, int32_t priority);
  void Update(const Client::TCampaignInfo& record);
  void Update(const Client::TPlayerCampaignStatus& record);
  const std::string& CampaignId() const { return _itemId; }
  bool HasUnlockRequirementChanged(ELockReason reason, const Engine::Any& data) const override;

  bool IsAvailableDailyChallenge() const;
  bool IsAvailableQuazzoInvasionCampaign() const;
  static bool IsAvailableEventCampaign(const CampaignInfo& campaign, const LiveOpsEventFacade& eventFacade);
  static bool IsAvailableFixedCampaign(const CampaignInfo& campaign);
  static bool IsAvailableDailyCampaign(const CampaignInfo& campaign);
};

inline CampaignInfo& CampaignOf(const ChapterInfo& chapter) { return *chapter.Campaign; }
inline CampaignInfo& CampaignOf(const ActInfo& act) { return CampaignOf(*act.Chapter); }
inline CampaignInfo& CampaignOf(const StageInfo& stage) { return CampaignOf(*stage.Act); }

// For callers that keep a chapter, act or stage: the result also keeps its campaign alive, which the server may stop
// listing.
template <class T>
std::shared_ptr<T> WithCampaign(const std::shared_ptr<T>& part) {
  return part ? std::shared_ptr<T>(CampaignOf(*part).shared_from_this(), &*part) : nullptr;
}

}  // namespace Quib
