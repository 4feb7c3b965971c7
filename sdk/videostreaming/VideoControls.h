#pragma once

#include "sdk/videostreaming/UIUtilities.h"
#include "sdk/videostreaming/VideoStreamingConfig.h"

namespace Kestrix::VideoStreaming {

// Reports when the player drags the slider.
struct SeekHandle : Engine::UiComponent, Engine::IBeginDragHandler, Engine::IEndDragHandler {
  Engine::Event<> Began, Ended;
  void HandleBeginDrag(Engine::PointerEvent&) override { Began.Raise(); }
  void HandleEndDrag(Engine::PointerEvent&) override { Ended.Raise(); }
  DESCRIBED(SeekHandle)
};

// The buttons, the slider and the times over a video. They fade out while it is playing; a tap shows them again.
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
  void ShowSeek(double length);  // the time at the slider's position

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
