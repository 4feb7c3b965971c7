#include "source/Features/Campaign/CampaignInfo.h"

#include "protocol/campaign_progress.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Campaign/CampaignStates.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using namespace Client;

// ---- Common to all

ELockReason UnlockStatus::MakeReason(TELockReason reason) {
  switch (reason) {
    case TELockReason::CAMPAIGN_DISABLED:
      return ELockReason::CampaignDisabled;
    case TELockReason::BELOW_LEVEL:
      return ELockReason::BelowLevel;
    case TELockReason::ABOVE_LEVEL:
      return ELockReason::AboveLevel;
    case TELockReason::BELOW_LEAGUE:
      return ELockReason::BelowLeague;
    case TELockReason::LOCKED_BY_DAY:
      return ELockReason::LockedByDay;
    case TELockReason::MISSING_PREVIOUS:
      return ELockReason::MissingPrevious;
    case TELockReason::MISSING_CHARACTER:
      return ELockReason::MissingCharacter;
    case TELockReason::DISAPPEAR_AFTER_COMPLETION:
      return ELockReason::DisappearAfterCompletion;
    default:
      return ELockReason::None;
  }
}

UnlockStatus::UnlockStatus(const TUnlockStatus& record) : Enabled(record.Enabled) {
  for (TELockReason reason : record.LockReasonList) LockReasons.push_back(MakeReason(reason));
}

void BaseCampaignEntity::UpdateStatus(const TUnlockStatus& record) {
  JustUnlocked |= _hasStatus && !Status.Enabled && record.Enabled;
  Status = UnlockStatus(record);
  _hasStatus = true;
}

std::shared_ptr<GIModel> BaseCampaignEntity::FindModel() const {
  const Engine::Ref<GameItemService> catalogue = ServiceLookup();
  auto model = catalogue ? catalogue->GetModelById(_itemId) : nullptr;
  if (!model && !std::exchange(_nullGameItemErrorAlreadyShown, true)) {
    QuibDebug::LogError("Unexpected null game item on campaign entity with id: " + _itemId);
  }
  return model;
}

bool BaseCampaignEntity::HasUnlockRequirementChanged(ELockReason reason, const Engine::Any& data) const {
  auto model = Model();
  auto requirement = model ? model->GetUnlockRequirement(reason) : nullptr;
  return requirement && requirement->HasChanged(Status, data);
}

// Known children are updated, new ones are added.
template <class Parent, class Child, class Record, class Id>
static void UpdateChildren(Parent& parent, std::vector<std::shared_ptr<Child>>& children,
                           const std::string& (Child::*id)() const, const std::vector<Record>& records,
                           Id Record::* recordId) {
  for (const Record& record : records) {
    const std::string& newId = record.*recordId;
    if (newId.empty()) continue;
    auto existing = std::ranges::find_if(children, [&](const auto& child) { return ((*child).*id)() == newId; });
    if (existing == children.end()) {
      children.push_back(std::make_shared<Child>(parent, record));
    } else {
      (*existing)->Update(record);
    }
  }
}

template <class Children>
static bool HasAnyChanged(const Children& children, ELockReason reason, const Engine::Any& data) {
  return std::ranges::any_of(children,
                             [&](const auto& child) { return child->HasUnlockRequirementChanged(reason, data); });
}

// ---- A stage

StageInfo::StageInfo(Engine::Ref<ActInfo> act, const TStageInfo& record)
    : TypedCampaignEntity(record.StageId), Act(std::move(act)) {
  if (auto model = Act->GameItem()) Priority = model->StagePriority(StageId());
  Update(record);
}

void StageInfo::Update(const TStageInfo& record) {
  UpdateStatus(record.Enabled);
  MaximumStarCount = record.MaximumStarCount;
  RemainingCompletionsInPeriod = record.RemainingCompletionsInPeriod;
  RefreshesInPeriod = record.RefreshesInPeriod;
}

std::shared_ptr<StageRestrictions> StageInfo::Restrictions() const {
  auto model = GameItem();
  return model ? model->Restrictions() : nullptr;
}

std::string StageInfo::GetRewardHashReference() const {
  auto model = GameItem();
  if (!model) return "";
  return AlreadyBeatenStage() ? model->SubsequentHashReference() : model->InitialRewardHashReference();
}

std::vector<std::string> StageInfo::GetRewardsHashReference(int32_t) const {
  return _rewardOfBattle.empty() ? std::vector<std::string>() : std::vector{_rewardOfBattle};
}

std::string StageInfo::GetEndMatchUIState() const {
  return Act->Chapter->IsChallenge() ? CampaignStates::END_MATCH_DAILY_CHALLENGES
                                     : UIStateConstants::END_MATCH_CAMPAIGN;
}

std::string StageInfo::GetRegionId() const {
  auto model = GameItem();
  return model ? model->RelatedRegion() : "";
}

std::vector<std::string> StageInfo::GetAttackerInjectedSkills() const {
  if (TutorialStatus::IsTaught(StageId())) return {};
  auto model = GameItem();
  return model && !model->InjectedSkill().empty() ? std::vector{model->InjectedSkill()} : std::vector<std::string>();
}

// ---- An act

ActInfo::ActInfo(Engine::Ref<ChapterInfo> chapter, const TActInfo& record)
    : TypedCampaignEntity(record.ActId), Chapter(std::move(chapter)) {
  if (auto model = Chapter->GameItem()) Priority = model->ActPriority(ActId());
  Update(record);
}

void ActInfo::Update(const TActInfo& record) {
  UpdateStatus(record.Enabled);
  UpdateChildren(*this, Stages, &StageInfo::StageId, record.StageStatus, &TStageInfo::StageId);
}

int32_t ActInfo::Number() const {
  return int32_t(std::ranges::find(Chapter->Acts, this, &std::shared_ptr<ActInfo>::get) - Chapter->Acts.begin()) + 1;
}
bool ActInfo::IsCompleted() const { return CountWonStages() == Stages.size(); }
size_t ActInfo::CountWonStages() const {
  return size_t(std::ranges::find(Stages, false, &StageInfo::AlreadyBeatenStage) - Stages.begin());
}

bool ActInfo::HasUnlockRequirementChanged(ELockReason reason, const Engine::Any& data) const {
  return TypedCampaignEntity::HasUnlockRequirementChanged(reason, data) || HasAnyChanged(Stages, reason, data);
}

// ---- A chapter

ChapterInfo::ChapterInfo(Engine::Ref<CampaignInfo> campaign, const TChapterInfo& record)
    : TypedCampaignEntity(record.ChapterId), Campaign(std::move(campaign)) {
  if (auto model = Campaign->GameItem()) Priority = model->ChapterPriority(ChapterId());
  Update(record);
}

void ChapterInfo::Update(const TChapterInfo& record) {
  UpdateStatus(record.Enabled);
  EarnedStars = record.EarnedStars;
  TotalStars = record.TotalStars;
  ChallengeRemainingCompletions = record.RemainingCompletionsInPeriod;
  DisabledByCompletion = !Status.Enabled && Status.IsLockedBy(ELockReason::DisappearAfterCompletion);
  UpdateChildren(*this, Acts, &ActInfo::ActId, record.ActStatus, &TActInfo::ActId);
}

bool ChapterInfo::HasUnlockRequirementChanged(ELockReason reason, const Engine::Any& data) const {
  return TypedCampaignEntity::HasUnlockRequirementChanged(reason, data) || HasAnyChanged(Acts, reason, data);
}

// ---- A campaign

CampaignInfo::CampaignInfo(const TCampaignInfo& record, int32_t priority) : TypedCampaignEntity(record.CampaignId) {
  Priority = priority;
  Update(record);
}

void CampaignInfo::Update(const TCampaignInfo& record) {
  UpdateStatus(record.Enabled);
  EarnedStars = record.EarnedStars;
  TotalStars = record.TotalStars;
  DisabledByCompletion = Status.IsLockedBy(ELockReason::DisappearAfterCompletion);
  UpdateChildren(*this, Chapters, &ChapterInfo::ChapterId, record.ChaptersInfo, &TChapterInfo::ChapterId);
}

void CampaignInfo::Update(const TPlayerCampaignStatus& record) { NextResetTime = record.NextResetTime; }

bool CampaignInfo::HasUnlockRequirementChanged(ELockReason reason, const Engine::Any& data) const {
  return TypedCampaignEntity::HasUnlockRequirementChanged(reason, data) || HasAnyChanged(Chapters, reason, data);
}

bool CampaignInfo::IsAvailableDailyChallenge() const {
  return Status.Enabled && !Chapters.empty() && Chapters[0]->IsChallenge();
}

bool CampaignInfo::IsAvailableQuazzoInvasionCampaign() const {
  return Status.Enabled && !Chapters.empty() && !Chapters[0]->IsChallenge();
}

static bool IsAvailable(const CampaignInfo& campaign, ECampaignType type) {
  auto model = campaign.GameItem();
  return model && model->IsAvailable() && model->CampaignType() == type && !campaign.Chapters.empty() &&
         !campaign.Status.IsLockedBy(ELockReason::AboveLevel);
}

static bool IsDaily(const CampaignInfo& campaign) {
  auto chapter = campaign.Chapters[0]->GameItem();
  return chapter && chapter->IsDailyChallenge();
}

bool CampaignInfo::IsAvailableEventCampaign(const CampaignInfo& campaign, const LiveOpsEventFacade& eventFacade) {
  return IsAvailable(campaign, ECampaignType::Event) &&
         eventFacade.GetPlayerEventByCampaignId(campaign.CampaignId()) != nullptr;
}

bool CampaignInfo::IsAvailableFixedCampaign(const CampaignInfo& campaign) {
  return IsAvailable(campaign, ECampaignType::Fixed) && !IsDaily(campaign);
}

bool CampaignInfo::IsAvailableDailyCampaign(const CampaignInfo& campaign) {
  return IsAvailable(campaign, ECampaignType::Fixed) && IsDaily(campaign);
}

}  // namespace Quib
