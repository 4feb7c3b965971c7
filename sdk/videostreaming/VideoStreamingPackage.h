#pragma once

#include "engine/core/Callback.h"

namespace Engine {
struct Font;
struct SceneObject;
struct Texture;
struct VideoPlayer;
}  // namespace Engine

namespace Kestrix::VideoStreaming {

struct VideoSource {
  std::string Url;
  bool AutoPlay = false;
  float StartSecond = 0;
  bool Loop = false;
  std::string AspectRatio, RenderMode;
};

// Plays a video with buttons, a slider and time displays. Only one at a time.
struct IVideoStreamingApi {
  virtual ~IVideoStreamingApi() = default;
  virtual void LoadVideo(Engine::Ref<Engine::VideoPlayer> videoPlayer, const VideoSource& source) = 0;
  virtual void StopVideo() = 0;
  virtual void HandleExternalButton(const std::string& actionType, const std::string& interactionObject) = 0;
  virtual float GetCurrentTime() const = 0;
  virtual double GetVideoLength() const = 0;
  virtual bool IsPlaying() const = 0;
  virtual std::string GetURL() const = 0;
  virtual void MuteVideo(bool mute) = 0;
  virtual void SetVolume(float volume) = 0;
  virtual void SetCustomFont(Engine::Ref<Engine::Font> font) = 0;  // of later videos
  virtual void SetVideoPlayerTargetTexture(Engine::Ref<Engine::Texture> targetTexture) = 0;
  virtual void SetUIParent(Engine::Ref<Engine::SceneObject> newParent) = 0;  // the parent of the controls
  virtual void OnVideoClosed() = 0;

  virtual Engine::Event<>& VideoStart() = 0;
  virtual Engine::Event<>& VideoFinished() = 0;
  virtual Engine::Event<>& OnCanvasClose() = 0;
  virtual Engine::Event<bool>& FullScreenModeChanged() = 0;
};

struct VideoStreamingPackage {
  static inline Engine::Ref<IVideoStreamingApi> VideoStreamingApi;  // none until the package has started
  static void Init();
};

}  // namespace Kestrix::VideoStreaming
