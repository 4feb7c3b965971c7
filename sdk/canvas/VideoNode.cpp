#include "engine/ui/VideoPlayer.h"

#include "engine/ui/Graphic.h"
#include "sdk/canvas/CanvasNode.h"
#include "sdk/canvas/SchemaRenderService.h"
#include "sdk/core/CorePackage.h"
#include "sdk/videostreaming/VideoStreamingConfig.h"
#include "sdk/videostreaming/VideoStreamingPackage.h"

namespace Kestrix::Canvas {

using VideoStreaming::VideoStreamingConfig;
using VideoStreaming::VideoStreamingPackage;

struct VideoCommon {
  std::string url;
  bool autoPlay = true, loop = false;
  int32_t startSecond = 0;
  RECORD(VideoCommon)
};
DESCRIBE(VideoCommon, void, url, autoPlay, loop, startSecond);

// A video with controls. If it has a link, the end of the video opens the link and closes the canvas.
class VideoNode : public CanvasNode {
 public:
  Engine::SceneObject& Render(Engine::SceneObject& parent, const SchemaRef& schema) const override;
  RECORD(VideoNode)

 private:
  VideoCommon video;
  std::string action;
  bool aspect = true;
};
DESCRIBE(VideoNode, CanvasNode, video, action, aspect);
static const CanvasNode::Kind<VideoNode> _video("video");

// Handles the video's end and its full-screen mode.
struct VideoWidget : Engine::UiComponent {
  std::string Action;

  void Listen() {
    _drawn = {GetRect().AnchorMin, GetRect().AnchorMax, GetRect().AnchoredPosition, GetRect().SizeDelta};
    VideoStreamingPackage::VideoStreamingApi->VideoFinished().Add(Engine::Bind<&VideoWidget::HandleFinished>(this));
    VideoStreamingPackage::VideoStreamingApi->FullScreenModeChanged().Add(
        Engine::Bind<&VideoWidget::HandleFullScreen>(this));
  }
  void HandleDestruction() override {
    if (auto api = VideoStreamingPackage::VideoStreamingApi) api->OnVideoClosed();
  }

 private:
  struct RectSettings {
    Engine::Vector2 AnchorMin, AnchorMax, AnchoredPosition, SizeDelta;
  };
  void HandleFinished() const {
    const bool isStopped = Owner().Find<Engine::VideoPlayer>()->Length == 0;  // another video has replaced it
    if (Action.empty() || isStopped) return;                                  // the last frame remains visible
    CorePackage::DeepLinkBroadcaster->NotifyDeeplink(Action);
    KestrixServiceFactory::GetService<SchemaRenderService>().CloseCanvas(CanvasCloseReason::FromCode);
  }
  void HandleFullScreen(bool isOn) const {
    const RectSettings settings = isOn ? RectSettings{{0, 0}, {1, 1}, {}, {}} : _drawn;
    auto& rect = GetRect();
    rect.AnchorMin = settings.AnchorMin;
    rect.AnchorMax = settings.AnchorMax;
    rect.AnchoredPosition = settings.AnchoredPosition;
    rect.SizeDelta = settings.SizeDelta;
  }
  RectSettings _drawn;
  DESCRIBED(VideoWidget)
};
DESCRIBE(VideoWidget, Engine::UiComponent);

Engine::SceneObject& VideoNode::Render(Engine::SceneObject& parent, const SchemaRef&) const {
  const auto& config = VideoStreamingConfig::GetConfig();
  auto& object = config.VideoStreamingObject ? Engine::Copy(config.VideoStreamingObject, parent)
                                             : Engine::SceneObject::Create("Video", parent);
  auto& picture = object.Require<Engine::RawImage>();
  picture.Texture = config.VideoTexture;
  auto& canvas = object.Require<Engine::Canvas>();
  canvas.OverrideSorting = true;
  canvas.SortingOrder = canvas.Root().SortingOrder + 1;
  Place(object);
  if (aspect && config.VideoTexture) {
    FitAspect(picture.GetRect(), {float(config.VideoTexture->Width), float(config.VideoTexture->Height)});
  }
  auto& widget = object.Add<VideoWidget>();
  widget.Action = action;
  widget.Listen();

  auto& api = *VideoStreamingPackage::VideoStreamingApi;
  api.LoadVideo(object.Require<Engine::VideoPlayer>(), {.Url = video.url,
                                                        .AutoPlay = video.autoPlay,
                                                        .StartSecond = float(video.startSecond),
                                                        .Loop = video.loop,
                                                        .AspectRatio = "FitInside",
                                                        .RenderMode = "RenderTexture"});
  api.SetVideoPlayerTargetTexture(config.VideoTexture);
  api.SetUIParent(object);
  return object;
}

}  // namespace Kestrix::Canvas
