#include "source/Features/Home/TopBar/RewardDropFeedback.h"

#include <algorithm>

#include "framework/Frames/EventProxy.h"
#include "source/Common/Downloads/DownloadableAssetSystem.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::EventProxy;
using Texture = Engine::Ref<Engine::Texture>;

RewardDropFeedback::RewardDropFeedback() {
  EventLeaderboardDeltaDispatcher::Instance().DispatchCallback.Add(
      Engine::Bind<&RewardDropFeedback::ProcessFeedbackDelayed>(this));
  EventProxy::OnUpdate.AddListener(Engine::Bind<&RewardDropFeedback::OnUpdate>(this));
}
RewardDropFeedback::~RewardDropFeedback() {
  for (auto& [id, icon] : _icons) DownloadableAssetHelper::Clear(icon.Download);
}

// ---- Gathering

// Waits a frame, because the response with the points may also contain the event itself.
void RewardDropFeedback::ProcessFeedbackDelayed(const Deltas& deltas) {
  EventProxy::InvokeNextFrame(Engine::Bind(this, [this, deltas] { ProcessFeedback(deltas); }));
}

void RewardDropFeedback::ProcessFeedback(const Deltas& deltas) {
  bool hasAny = false;
  for (const auto& [id, points] : deltas) {
    auto score = std::ranges::find(_pendingScores, id, &Score::LeaderboardId);
    if (score == _pendingScores.end()) {
      _pendingScores.push_back({id, {}});
      if (!LoadIcon(id)) {
        _pendingScores.pop_back();
        continue;
      }
      score = std::prev(_pendingScores.end());
    }
    score->Points.insert(score->Points.end(), points.begin(), points.end());
    hasAny = true;
  }
  if (hasAny) _nextDisplay += GlobalScoreDelay;
}

bool RewardDropFeedback::LoadIcon(const std::string& leaderboardId) {
  const auto info = The<EventLeaderboardFacade>()->GetEventLeaderboardInfo(leaderboardId);
  if (!info || !info->Config) return false;
  Icon& icon = _icons[leaderboardId];
  const std::string& address = info->Config->ScoreIcon;
  if (icon.Picture || address.empty()) {
    OnIconDownload(leaderboardId, icon.Picture);
    return true;
  }
  using Download = DownloadableAssetRef<Texture>;
  DownloadableAssetHelper::Clear(icon.Download);
  icon.Download = DownloadableAssetSystem::Instance().LoadAsset<Texture>(
      address, DownloadableAssetConversion::ToTexture2D(),
      Engine::Bind(this, [this, leaderboardId](const Download& icon) { OnIconDownload(leaderboardId, icon->Asset()); }),
      Engine::Bind(this, [this, leaderboardId] { OnIconDownload(leaderboardId, {}); }));
  return true;
}

void RewardDropFeedback::OnIconDownload(const std::string& leaderboardId, const Texture& picture) {
  _icons[leaderboardId].Picture = picture;
  const auto score = std::ranges::find(_pendingScores, leaderboardId, &Score::LeaderboardId);
  if (score != _pendingScores.end()) score->HasIcon = true;
}

// ---- Showing

void RewardDropFeedback::OnUpdate() {
  if (_pendingScores.empty()) return;
  _nextDisplay -= Engine::Time::UnscaledDelta();
  if (_nextDisplay > 0 || !std::ranges::all_of(_pendingScores, &Score::HasIcon)) return;
  Cards cards;
  for (Score& score : std::exchange(_pendingScores, {})) {
    std::ranges::sort(score.Points, std::greater<>());
    for (const int32_t points : score.Points) {
      cards.push_back(std::make_shared<EventPoint>(_icons[score.LeaderboardId].Picture, std::to_string(points)));
    }
  }
  ShowFeedback.Raise(cards, 0);
}

}  // namespace Quib
