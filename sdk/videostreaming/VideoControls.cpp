#include "sdk/videostreaming/VideoControls.h"

#include "engine/core/DateTime.h"
#include "engine/core/Time.h"
#include "engine/device/Device.h"

namespace Kestrix::VideoStreaming {

DESCRIBE(SeekHandle, Engine::UiComponent);

static std::string FormatTime(double seconds) {
  constexpr double hour = 3600;
  return Engine::TimeSpan::Seconds(seconds).Text(seconds < hour ? "mm:ss" : "hh:mm:ss");
}

// ---- Creating the controls

VideoControls::VideoControls(Engine::Ref<Engine::Font> font) {
  AddButtons();
  AddSeeker();
  AddTimes(font);
  _spinner = UIUtilities::CreateLoadingImage("BufferingSpinner", _config->LoadingSpinnerSprite, {200, 200}, _controls,
                                             _config->LoadingSpinner)
                 .Owner();
}

VideoControls::~VideoControls() {
  for (const auto& control : _controls) Engine::Destroy(control);
}

void VideoControls::AddButtons() {
  auto add = [this](const char* name, const Engine::Ref<Engine::Sprite>& sprite, Engine::Callback<void()> click,
                    Engine::Vector2 size, const UIUtilities::Template& original) -> Engine::Button& {
    return UIUtilities::CreateButton(name, sprite, std::move(click), size, _controls, original);
  };
  auto raise = [this](const Engine::Event<>& event) { return Engine::Bind(this, [&event] { event.Raise(); }); };
  constexpr Engine::Vector2 large{100, 100}, small{50, 50};
  _playButton = add("PlayButton", _config->PlayIconSprite, raise(PlayClicked), large, _config->PlayButton);
  _pauseButton = add("PauseButton", _config->PauseIconSprite, raise(PauseClicked), large, _config->PauseButton);
  _muteButton = add("MuteButton", {}, raise(MuteClicked), small, _config->MuteButton);
  _fullScreenButton = add("FullScreenButton", {}, raise(FullScreenClicked), small, _config->Fullscreen);
  UIUtilities::SetUIElementPosition(_muteButton->GetRect(), UIPosition::TopRight, {-65, 0});
  UIUtilities::SetUIElementPosition(_fullScreenButton->GetRect(), UIPosition::TopRight);
  ShowMuted(false);
  ShowFullScreen(false);

  const Engine::Vector2 screen{float(Engine::Device().ScreenWidth), float(Engine::Device().ScreenHeight)};
  _invisibleButton = add("InvisibleButton", {}, Engine::Bind<&VideoControls::ResetUIVisibility>(this), screen,
                         _config->InvisibleButton);
  _invisibleButton->Target->Color.A = 0;
  _invisibleButton->Owner().SetActive(false);
}

void VideoControls::AddSeeker() {
  _seeker = UIUtilities::CreateSlider("SeekerSlider", _config->SeekHandleSprite, _controls, _config->SeekerSlider);
  _seeker->Changed.Add(Engine::Bind(this, [this](float share) { Sought.Raise(share); }));
  auto& handle = _seeker->Owner().Add<SeekHandle>();
  handle.Began.Add(Engine::Bind(this, [this] { SeekBegan.Raise(); }));
  handle.Ended.Add(Engine::Bind(this, [this] { SeekEnded.Raise(); }));
}

void VideoControls::AddTimes(const Engine::Ref<Engine::Font>& font) {
  _time = UIUtilities::CreateTextElement("CurrentAndTotalTimeText", font, _controls, _config->CurrentTotalTime);
  UIUtilities::SetUIElementPosition(_time->GetRect(), UIPosition::BottomRight, {90, -25});

  // The time at the finger's position is shown in a bubble above the slider's handle.
  _seekBubble = Engine::SceneObject::Create("ScrubTimeBackground", _seeker->Handle->Owner());
  auto& bubble = _seekBubble->Add<Engine::Image>();
  bubble.Sprite = _config->SeekerBackgroundSprite;
  bubble.GetRect().SizeDelta = {100, 50};
  bubble.GetRect().AnchoredPosition = {0, _seeker->Handle->Size().Y / 2 + 70};
  UIUtilities::ControlList withBubble;
  _seekTime = UIUtilities::CreateTextElement("ScrubTimeText", font, withBubble, _config->SliderText);
  _seekTime->Owner().SetParent(_seekBubble, false);
  _seekTime->GetRect().AnchoredPosition = {0, 2.5f};
  _seekTime->Color = {0, 0, 0};
  _seekBubble->SetActive(false);
}

void VideoControls::AttachTo(const Engine::Ref<Engine::SceneObject>& parent) {
  for (const auto& control : _controls) control->SetParent(parent, false);
  _invisibleButton->Owner().SetSiblingIndex(0);  // behind the other controls
  UIUtilities::SetSliderPosition(_seeker->GetRect());
}

// ---- Updating the controls

static void SetSprites(Engine::Button& button, const Engine::Ref<Engine::Sprite>& normal,
                       const Engine::Ref<Engine::Sprite>& hover, const Engine::Ref<Engine::Sprite>& pressed) {
  button.Target->Owner().Require<Engine::Image>().Sprite = normal;
  button.Sprites = {{"Highlighted", hover}, {"Pressed", pressed}};
}

void VideoControls::ShowPlaying(bool isPlaying) {
  _playButton->Owner().SetActive(!isPlaying);
  _pauseButton->Owner().SetActive(isPlaying);
}

void VideoControls::ShowFinished(bool isFinished) {
  _playButton->Owner().Find<Engine::Image>()->Sprite = isFinished ? _config->ReplayIconSprite : _config->PlayIconSprite;
}

void VideoControls::ShowMuted(bool isMuted) {
  if (isMuted) {
    SetSprites(*_muteButton, _config->MuteOnIconSprite, _config->MuteOnIconHoverSprite,
               _config->MuteOnIconPressedSprite);
  } else {
    SetSprites(*_muteButton, _config->MuteOffIconSprite, _config->MuteOffIconHoverSprite,
               _config->MuteOffIconPressedSprite);
  }
}

void VideoControls::ShowFullScreen(bool isFullScreen) {
  if (isFullScreen) {
    SetSprites(*_fullScreenButton, _config->FullScreenOnSprite, _config->FullScreenOnHoverSprite,
               _config->FullScreenOnPressedSprite);
  } else {
    SetSprites(*_fullScreenButton, _config->FullScreenOffSprite, _config->FullScreenOffHoverSprite,
               _config->FullScreenOffPressedSprite);
  }
}

void VideoControls::ShowLoading(bool isLoading) {
  _spinner->SetActive(isLoading);
  if (!isLoading) return;
  _playButton->Owner().SetActive(false);
  _pauseButton->Owner().SetActive(false);
}

void VideoControls::ShowTime(double seconds, double length) {
  _time->Text = FormatTime(seconds) + " / " + FormatTime(length);
  _seeker->SetValue(length > 0 ? float(seconds / length) : 0, true);
  _seekBubble->SetActive(false);
}

void VideoControls::ShowSeek(double length) {
  _seekTime->Text = FormatTime(_seeker->Value() * length);
  _time->Text = _seekTime->Text + " / " + FormatTime(length);
  _seekBubble->SetActive(true);
}

// ---- Fading

void VideoControls::SetAlpha(float alpha) {
  _alpha = alpha;
  for (const auto& control : _controls) control->Require<Engine::CanvasGroup>().Alpha = alpha;
  _invisibleButton->Owner().SetActive(alpha == 0);  // while the controls are hidden, a tap anywhere shows them again
}

void VideoControls::ResetUIVisibility() {
  SetAlpha(1);
  _isFading = true;
  _shownFor = 0;
}

void VideoControls::Update(bool isPlaying) {
  constexpr float delay = 3, duration = 0.2f, turnsPerSecond = 1;
  const float passed = Engine::Time::Delta();
  if (_spinner->IsActive()) {
    _shownFor = 0;
    _spinner->SetLocalAngles({0, 0, _spinner->LocalAngles().Z - 360 * turnsPerSecond * passed});
  }
  if (!isPlaying || !_isFading) return;
  _shownFor += passed;
  if (_shownFor >= delay && _alpha > 0) SetAlpha(Engine::MoveTowards(_alpha, 0.0f, passed / duration));
}

}  // namespace Kestrix::VideoStreaming
