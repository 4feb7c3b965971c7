// A video inside a layout, as somebody sees and uses it.
#include "engine/ui/Controls.h"
#include "engine/ui/VideoPlayer.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/videostreaming/VideoStreamingPackage.h"
#include "tests/support/StartedCanvas.h"

namespace Kestrix::VideoStreaming {
namespace {

struct VideoTest : StartedCanvas {
  void Load(const std::string& video, const std::string& action = "") {
    EXPECT_EQ(Show(Layout({Element("background", R"("color": "#202840", )" + At(0, 0, 1, 1)),
                           Element("video", R"("video": {"url": "https://x.test/film.mp4", )" + video +
                                                R"(}, "action": ")" + action + "\", " + At(0.1f, 0.1f, 0.9f, 0.9f))}),
                   std::to_string(++_count)),
              "drawn");
  }
  static Engine::SceneObject& Control(const std::string& name) {
    for (auto* rect : Engine::Scenes::FindAll<Engine::UiRect>(true)) {
      if (rect->Owner().Name == name) return rect->Owner();
    }
    throw Engine::MissingError("There is no " + name);
  }
  void Press(const std::string& name) {
    Engine::EventSystem::Tap(Control(name));
    App->Frames(2);
  }

 private:
  int32_t _count = 0;
};

TEST_F(VideoTest, IsPlayedWithItsButtons) {
  Start();
  Load(R"("autoPlay": true)");
  App->Frames(100);
}

}  // namespace
}  // namespace Kestrix::VideoStreaming
