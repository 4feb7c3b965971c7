#pragma once

#include "sdk/videostreaming/UIUtilities.h"
#include "sdk/videostreaming/VideoStreamingConfig.h"

namespace Kestrix::VideoStreaming {

// Tells of the slider's drags.
struct SeekHandle : Engine::UiComponent, Engine::IBeginDragHandler, Engine::IEndDragHandler {
  Engine::Event<> Began, Ended;
  void HandleBeginDrag(Engine::PointerEvent&) override { Began.Raise(); }
  void HandleEndDrag(Engine::PointerEvent&) override { Ended.Raise(); }
  DESCRIBED(SeekHandle)
};

// The buttons, the slider and the times over a video. While it runs they fade; a tap brings them back.
class VideoControls : public Engine::Object {
 public:
  explicit VideoControls(Engine::Ref<Engine::Font> font);
  ~VideoControls() override;
  void AttachTo(const Engine::Ref<Engine::SceneObject>& parent);

  Engine::Event<> PlayClicked, PauseClicked, MuteClicked, FullScreenClicked, SeekBegan, SeekEnded;
  Engine::Event<float> Sought;  // 0..1

  void ShowPlaying(bool isPlaying);
  void ShowFinished(bool isFinished);
  void ShowMuted(bool isMuted);
  void ShowFullScreen(bool isFullScreen);
  void ShowLoading(bool isLoading);
  void ShowTime(double seconds, double length);
  void ShowSeek(double length);  // where the slider is

  void ResetUIVisibility();
  void SetFading(bool isFading) { _isFading = isFading; }
  void Update(bool isPlaying);

 private:
  void AddButtons();
  void AddSeeker();
  void AddTimes(const Engine::Ref<Engine::Font>& font);
  void SetAlpha(float alpha);

  Engine::Ref<VideoStreamingConfig> _config = VideoStreamingConfig::GetConfig();
  UIUtilities::ControlList _controls;
  Engine::Ref<Engine::Button> _playButton, _pauseButton, _muteButton, _fullScreenButton, _invisibleButton;
  Engine::Ref<Engine::Slider> _seeker;
  Engine::Ref<Engine::Label> _time, _seekTime;
  Engine::Ref<Engine::SceneObject> _seekBubble, _spinner;
  float _alpha = 1;
  float _shownFor = 0;  // seconds
  bool _isFading = true;
};

}  // namespace Kestrix::VideoStreaming
