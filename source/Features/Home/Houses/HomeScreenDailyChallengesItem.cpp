#include "source/Features/Home/Houses/HomeScreenDailyChallengesItem.h"

#include <algorithm>

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(DailyChallengeCover, BaseCampaignCardViewModel);
DESCRIBE(HomeScreenDailyChallengesItem, BaseHomeScreenItem, IsOutOfEnergy, _covers);

void DailyChallengeCover::SetData(const Engine::Any& data) { _chapter = data.TryShare<ChapterInfo>(); }
std::shared_ptr<GIBaseItem> DailyChallengeCover::GetAssetMappingSource() const {
  return _chapter ? _chapter->GameItem() : nullptr;
}

void HomeScreenDailyChallengesItem::Initialize() {
  MessageRouter::AddListener<CampaignUpdatedMessage>(
      Engine::Bind<&HomeScreenDailyChallengesItem::HandleCampaign>(this));
  MessageRouter::AddListener<CampaignsListUpdatedMessage>(
      Engine::Bind<&HomeScreenDailyChallengesItem::HandleList>(this));
  Update();
}

static std::vector<std::shared_ptr<ChapterInfo>> FindChapters() {
  const auto campaign = The<CampaignBattleModeFacade>()->GetDailyChallengeCampaign();
  if (!campaign) return {};
  std::vector<std::shared_ptr<ChapterInfo>> chapters;
  for (const auto& chapter : campaign->Chapters) {
    if (chapter->Status.Enabled && chapter->GameItem()) chapters.push_back(WithCampaign(chapter));
  }
  std::ranges::stable_sort(chapters, {}, &ChapterInfo::Priority);
  return chapters;
}

void HomeScreenDailyChallengesItem::Update() {
  auto chapters = FindChapters();
  chapters.resize(_covers.size());
  _chapters.resize(_covers.size());
  for (size_t i = 0; i < _covers.size(); ++i) {  // unchanged covers aren't loaded again
    if (_chapters[i] != chapters[i]) ShowPart(_covers[i], chapters[i] ? Engine::Any(chapters[i]) : Engine::Any());
  }
  _chapters = std::move(chapters);
  IsOutOfEnergy = std::ranges::none_of(
      _chapters, [](const auto& chapter) { return chapter && chapter->ChallengeRemainingCompletions > 0; });
}

}  // namespace Quib
