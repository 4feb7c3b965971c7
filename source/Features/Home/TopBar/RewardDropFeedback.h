#pragma once

#include <map>

#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Features/Leaderboards/EventLeaderboardDeltaDispatcher.h"

namespace Quib {

// A card that tells of points in an event. Times count from when the card gets it.
struct EventPoint {
  Engine::Ref<Engine::Texture> Img;  // of the event's points; none: it could not be had
  std::string PointAmount;
  float ShowDelay = 0, HideDelay = 0;             // seconds
  Engine::Callback<void()> CollectPointFeedback;  // when it goes
};

// Gathers the points that the player wins in events, until no more come for a while and their pictures are there. Lives in
// the locator: a game that begins anew has new events.
class RewardDropFeedback : public Engine::Object {
 public:
  using Deltas = EventLeaderboardDeltaDispatcher::Deltas;
  using Cards = std::vector<std::shared_ptr<EventPoint>>;
  static constexpr float GlobalScoreDelay = 2.15f;  // seconds that each batch waits for others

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
    bool HasIcon = false;  // or it is known that there is none
  };

  void ProcessFeedbackDelayed(const Deltas& deltas);
  bool LoadIcon(const std::string& leaderboardId);  // false: nobody knows that event
  void OnIconDownload(const std::string& leaderboardId, const Engine::Ref<Engine::Texture>& picture);
  void OnUpdate();

  float _nextDisplay = 0;  // seconds left; below 0: the last batch had to wait longer, so the next waits less
  std::vector<Score> _pendingScores;   // in the order in which they came
  std::map<std::string, Icon> _icons;  // by leaderboard
};

}  // namespace Quib
