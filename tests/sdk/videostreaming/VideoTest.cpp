// Tests a video in a layout from the player's point of view.
#include "engine/assets/Scenes.h"
#include "engine/ui/Controls.h"
#include "engine/ui/VideoPlayer.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/videostreaming/VideoStreamingPackage.h"
#include "tests/support/StartedCanvas.h"

namespace Kestrix::VideoStreaming {
namespace {

struct VideoTest : StartedCanvas {
  ~VideoTest() override { Engine::VideoPlayer::SimulatedLength = 10; }
  void Load(const std::string& video, const std::string& action = "") {
    EXPECT_EQ(Show(Layout({Element("background", R"("color": "#202840", )" + At(0, 0, 1, 1)),
                           Element("video", R"("video": {"url": "https://x.test/film.mp4", )" + video +
                                                R"(}, "action": ")" + action + "\", " + At(0.1f, 0.1f, 0.9f, 0.9f))}),
                   std::to_string(++_count)),
              "drawn");
    Take();
  }
  static Engine::SceneObject& Control(const std::string& name) {
    for (auto* rect : Engine::Scenes::FindAll<Engine::UiRect>(true)) {
      if (rect->Owner().Name == name) return rect->Owner();
    }
    throw Engine::MissingError("There is no " + name);
  }
  static Engine::Vector2 MiddleOf(const std::string& name) {
    const auto corners = Control(name).Find<Engine::UiRect>()->WorldCorners();
    return {(corners[0].X + corners[2].X) / 2, (corners[0].Y + corners[2].Y) / 2};
  }
  static bool IsShown(const std::string& name) {
    return Control(name).IsActiveInScene() && Control(name).Require<Engine::CanvasGroup>().Alpha > 0;
  }
  void Drag(Engine::Vector2 from, Engine::Vector2 to) {
    Engine::Input::Press(from);
    App->Frame();
    Engine::Input::Move(to);
    App->Frames(5);
    EXPECT_TRUE(Control("ScrubTimeBackground").IsActiveInScene());
    EXPECT_NE(Control("ScrubTimeText").Find<Engine::Label>()->Text, "");
    Engine::Input::Release();
    App->Frames(2);
  }
  static std::string Time() { return Control("CurrentAndTotalTimeText").Find<Engine::Label>()->Text; }
  static Engine::VideoPlayer& Film() { return *Engine::Scenes::FindAll<Engine::VideoPlayer>()[0]; }

  std::string Reported(size_t count) {  // "action object time earlier-time number"
    App->FramesUntil([&] {
      Analytics::AnalyticsPackage::AnalyticsApi->Flush();
      return Server.Events("brisomi.video_action").size() >= count;
    });
    std::string reported;
    for (auto& event : Server.Events("brisomi.video_action")) {
      for (const char* name : {"action_type", "action_object", "video_timestamp", "prev_video_timestamp"}) {
        if (!event.Parameters[name].IsNone()) reported += event.Parameters[name].ToText() + " ";
      }
      reported += event.Parameters["visualization_number"].ToText() + "\n";
    }
    return reported;
  }

 private:
  int32_t _count = 0;
};

TEST_F(VideoTest, AVideoIsControlledByItsButtons) {
  Start();
  Load(R"("autoPlay": false, "startSecond": 2)");
  EXPECT_TRUE(IsShown("PlayButton") && !IsShown("PauseButton") && !IsShown("BufferingSpinner"));
  Tap("PlayButton");
  App->Frame(1);
  App->Frame();
  EXPECT_EQ(Time(), "00:03 / 00:10");
  Tap("PauseButton");
  Tap("MuteButton");
  EXPECT_TRUE(Film().IsMuted);
  const Engine::Vector2 middle = MiddleOf("SeekerSlider");
  Drag(MiddleOf("Handle"), middle);
  EXPECT_EQ(Film().Time, 5);
  EXPECT_FALSE(Film().IsPlaying() || Control("ScrubTimeBackground").IsActiveInScene());
  Tap("PlayButton");
  Drag(MiddleOf("Handle"), {0, middle.Y});
  EXPECT_TRUE(Film().IsPlaying());
  App->Frames(11, 1);
  EXPECT_EQ(Time(), "00:00 / 00:10");
  EXPECT_TRUE(IsShown("PlayButton"));
  EXPECT_EQ(Control("PlayButton").Find<Engine::Image>()->Sprite->Name, "replay");
  Tap("PlayButton");
  EXPECT_EQ(Reported(11),
            "start 00:00:00 1\nplay 00:00:02 1\npause 00:00:03 1\nmute on 00:00:03 1\nforward 00:00:05 00:00:03 1\n"
            "play 00:00:05 1\npause 00:00:05 1\nrewind 00:00:00 00:00:05 1\nfinish 00:00:10 1\n"
            "restart 00:00:10 2\nplay 00:00:00 2\n");
}

TEST_F(VideoTest, TheControlsFadeAndReturnOnATap) {
  Start();
  Load(R"("loop": true)");
  App->Frames(100);
  EXPECT_TRUE(IsShown("PauseButton"));
  App->Frames(100);
  EXPECT_FALSE(IsShown("PauseButton") || IsShown("SeekerSlider"));
  TapAt({300, 200});
  EXPECT_TRUE(IsShown("PauseButton") && IsShown("SeekerSlider") && Film().IsPlaying());
  App->Frames(700);
  EXPECT_TRUE(Film().IsPlaying() && !Control("PlayButton").IsActiveInScene());  // beyond its end
}

TEST_F(VideoTest, FullScreenFillsTheParentAndCanBeLeft) {
  Start();
  Load(R"("autoPlay": false)");
  auto& rect = *Film().Owner().Find<Engine::UiRect>();
  const auto drawn = rect.WorldCorners();
  Tap("FullScreenButton");
  EXPECT_EQ(rect.WorldCorners()[2], (Engine::Vector3{1280, 720, 0}));
  Tap("FullScreenButton");
  EXPECT_EQ(rect.WorldCorners(), drawn);
  EXPECT_EQ(Reported(2), "full_screen on 00:00:00 0\nfull_screen off 00:00:00 0\n");
  EXPECT_EQ(Server.Events("brisomi.video_action")[0].Parameters["video_id"].ToText(), "https://x.test/film.mp4");
}

TEST_F(VideoTest, OnlyTheLaterOfTwoVideosRunsAndOpensItsLink) {
  Start();
  const auto video = [](const std::string& name) {
    return Element("video", R"("video": {"url": "https://x.test/film.mp4"}, "action": "game://)" + name + "\"");
  };
  Show(Layout({video("first"), video("second")}));
  Take();
  App->Frames(12, 1);
  EXPECT_EQ(Take(), "game://second FromCode:a ");
}

TEST_F(VideoTest, TheEndOfAVideoOpensItsLink) {
  Start();
  Load(R"("loop": false)", "game://film");
  App->Frames(12, 1);
  EXPECT_EQ(Take(), "game://film FromCode:1 ");
  auto& api = *VideoStreamingPackage::VideoStreamingApi;
  EXPECT_EQ(api.GetURL() + std::to_string(api.GetVideoLength() + api.GetCurrentTime()), "0.000000");
  Load(R"("loop": false)");
  App->Frames(12, 1);
  EXPECT_EQ(Take(), "");  // without a link, the layout stays open
  Engine::VideoPlayer::SimulatedLength = -1;
  Load(R"("loop": false)");
  App->Frames(12, 1);
  EXPECT_FALSE(IsShown("BufferingSpinner"));
  EXPECT_EQ(Reported(3), "start 00:00:00 1\nfinish 00:00:10 1\nfinish 00:00:10 1\n");
}

}  // namespace
}  // namespace Kestrix::VideoStreaming
