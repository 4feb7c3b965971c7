#pragma once

#include "engine/ui/VideoPlayer.h"
#include "sdk/core/ServiceBehaviours.h"
#include "sdk/videostreaming/VideoControls.h"
#include "sdk/videostreaming/VideoStreamingAnalyticsApi.h"
#include "sdk/videostreaming/VideoStreamingPackage.h"

namespace Kestrix::VideoStreaming {

// Connects the current video with its controls, and reports the player's actions.
class VideoStreamingApi : public AbstractServiceBehaviour, public IVideoStreamingApi {
 public:
  int32_t Priority() const override { return 10000; }
  void Update() override;

  void LoadVideo(Engine::Ref<Engine::VideoPlayer> videoPlayer, const VideoSource& source) override;
  void StopVideo() override {
    if (_player) _player->Stop();
  }
  void HandleExternalButton(const std::string& actionType, const std::string& interactionObject) override {
    _analytics.TrackVideoAction(actionType, GetCurrentTime(), interactionObject);
  }
  float GetCurrentTime() const override { return _player ? float(_player->Time) : 0; }
  double GetVideoLength() const override { return _player ? _player->Length : 0; }
  bool IsPlaying() const override { return _player && _player->IsPlaying(); }
  std::string GetURL() const override { return _player ? _player->Url : ""; }
  void MuteVideo(bool mute) override {
    if (_player) _player->IsMuted = mute;
  }
  void SetVolume(float volume) override {
    if (_player) _player->Volume = volume;
  }
  void SetCustomFont(Engine::Ref<Engine::Font> font) override { _font = std::move(font); }
  void SetVideoPlayerTargetTexture(Engine::Ref<Engine::Texture> targetTexture) override {
    if (_player && _player->RenderMode == "RenderTexture") _player->Target = std::move(targetTexture);
  }
  void SetUIParent(Engine::Ref<Engine::SceneObject> newParent) override {
    if (_controls) _controls->AttachTo(newParent);
  }
  void OnVideoClosed() override;

  Engine::Event<>& VideoStart() override { return _videoStart; }
  Engine::Event<>& VideoFinished() override { return _videoFinished; }
  Engine::Event<>& OnCanvasClose() override { return _onCanvasClose; }
  Engine::Event<bool>& FullScreenModeChanged() override { return _fullScreenModeChanged; }

 private:
  void MakeControls();
  void PlayVideo();
  void PauseVideo();
  void HandlePrepared();
  void HandleStart();
  void HandleEnd();
  void HandleFailure(const std::string& error);

  void HandlePlayClicked();
  void ToggleMute();
  void ToggleFullScreen();
  void BeginSeek();
  void Seek(float share);
  void EndSeek();

  VideoStreamingAnalyticsApi& _analytics = KestrixServiceFactory::GetService<VideoStreamingAnalyticsApi>();
  Engine::Ref<Engine::VideoPlayer> _player;
  Engine::Owned<VideoControls> _controls;
  Engine::Ref<Engine::Font> _font;
  bool _hasStarted = false, _hasFinished = false, _isFullScreen = false;
  bool _isSeeking = false, _playedBeforeSeek = false;
  double _timeBeforeSeek = 0;

  Engine::Event<> _videoStart, _videoFinished, _onCanvasClose;
  Engine::Event<bool> _fullScreenModeChanged;
};

}  // namespace Kestrix::VideoStreaming
