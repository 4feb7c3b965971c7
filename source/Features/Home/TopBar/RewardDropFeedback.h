#pragma once

#include <map>

#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Features/Leaderboards/EventLeaderboardDeltaDispatcher.h"

namespace Quib {

// A card for points won in an event. Both delays count from when the card gets its data.
struct EventPoint {
  Engine::Ref<Engine::Texture> Img;  // the icon of the event's points; null: there is none
  std::string PointAmount;
  float ShowDelay = 0, HideDelay = 0;             // seconds
  Engine::Callback<void()> CollectPointFeedback;  // called when the card disappears
};

// Collects the points that the player wins in events, until there have been no new ones for a while and their icons are
// loaded. It belongs to the locator, because a restarted game has other events.
class RewardDropFeedback : public Engine::Object {
 public:
  using Deltas = EventLeaderboardDeltaDispatcher::Deltas;
  using Cards = std::vector<std::shared_ptr<EventPoint>>;
  static constexpr float GlobalScoreDelay = 2.15f;  // seconds for which a batch waits for further points

  RewardDropFeedback();
  ~RewardDropFeedback() override;

  Engine::Event<const Cards&, float /*delay*/> ShowFeedback;
  void ProcessFeedback(const Deltas& deltas);

 private:
  struct Icon {
    Engine::Ref<Engine::Texture> Picture;
    DownloadableAssetRef<Engine::Ref<Engine::Texture>> Download;
  };
  struct Score {
    std::string LeaderboardId;
    std::vector<int32_t> Points;
    bool HasIcon = false;  // also true if the icon can't be loaded
  };

  void ProcessFeedbackDelayed(const Deltas& deltas);
  bool LoadIcon(const std::string& leaderboardId);  // false: no such event
  void OnIconDownload(const std::string& leaderboardId, const Engine::Ref<Engine::Texture>& picture);
  void OnUpdate();

  // Seconds left; below 0 if the last batch had to wait for icons, which shortens the next wait.
  float _nextDisplay = 0;
  std::vector<Score> _pendingScores;   // in the order in which they came
  std::map<std::string, Icon> _icons;  // by leaderboard
};

}  // namespace Quib
