#include "sdk/videostreaming/UIUtilities.h"

namespace Kestrix::VideoStreaming {

static Engine::SceneObject& Create(const std::string& name, UIUtilities::ControlList& controls,
                                   const UIUtilities::Template& original) {
  Engine::SceneObject& control = original ? Engine::Copy(original) : Engine::SceneObject::Create(name);
  control.Name = name;
  controls.push_back(control);
  return control;
}

static void SetUIElementSize(Engine::UiRect& rect, Engine::Vector2 size) {
  rect.SetSize(0, size.X);
  rect.SetSize(1, size.Y);
}

Engine::Button& UIUtilities::CreateButton(const std::string& name, Engine::Ref<Engine::Sprite> sprite,
                                          Engine::Callback<void()> clickAction, Engine::Vector2 size,
                                          ControlList& controls, const Template& original) {
  Engine::SceneObject& control = Create(name, controls, original);
  auto& image = control.Require<Engine::Image>();
  image.Sprite = std::move(sprite);
  SetUIElementPosition(image.GetRect(), UIPosition::Center);
  SetUIElementSize(image.GetRect(), size);
  auto& button = control.Require<Engine::Button>();
  button.Target = image;
  button.Clicked.Add(std::move(clickAction));
  return button;
}

static Engine::UiRect& Part(const std::string& name, Engine::SceneObject& parent) {
  auto& rect = Engine::SceneObject::Create(name, parent).Add<Engine::UiRect>();
  rect.AnchorMin = {0, 0};
  rect.AnchorMax = {1, 1};
  rect.SizeDelta = {};
  return rect;
}

Engine::Slider& UIUtilities::CreateSlider(const std::string& name, Engine::Ref<Engine::Sprite> handleSprite,
                                          ControlList& controls, const Template& original) {
  Engine::SceneObject& control = Create(name, controls, original);
  auto& slider = control.Require<Engine::Slider>();
  if (!original) {
    Part("Background", control).Owner().Add<Engine::Image>().Color = {1, 1, 1, 0.4f};
    slider.Fill = Part("Fill", control);
    slider.Fill->Owner().Add<Engine::Image>();
    slider.Handle = Part("Handle", Part("Handle Slide Area", control).Owner());
    slider.Handle->AnchorMin.Y = slider.Handle->AnchorMax.Y = 0.5f;
    slider.Handle->Owner().Add<Engine::Image>();
  }
  if (auto handle = control.Child("Handle Slide Area/Handle")) {
    auto& image = handle->Require<Engine::Image>();
    image.Sprite = std::move(handleSprite);
    image.GetRect().SizeDelta = {20, 15};
  }
  slider.SetMin(0);
  slider.SetMax(1);
  slider.IsWhole = false;
  return slider;
}

Engine::Label& UIUtilities::CreateTextElement(const std::string& name, Engine::Ref<Engine::Font> customFont,
                                              ControlList& controls, const Template& original) {
  auto& text = Create(name, controls, original).Require<Engine::Label>();
  if (customFont) text.Font = std::move(customFont);
  text.FontSize = 20;
  text.Alignment = "MiddleCenter";
  text.Color = {};
  return text;
}

Engine::Image& UIUtilities::CreateLoadingImage(const std::string& name, Engine::Ref<Engine::Sprite> sprite,
                                               Engine::Vector2 size, ControlList& controls, const Template& original) {
  auto& image = Create(name, controls, original).Require<Engine::Image>();
  image.Sprite = std::move(sprite);
  SetUIElementSize(image.GetRect(), size);
  image.GetRect().AnchoredPosition = {};
  return image;
}

void UIUtilities::SetUIElementPosition(Engine::UiRect& rect, UIPosition position, Engine::Vector2 offset) {
  constexpr float border = 50;
  constexpr Engine::Vector2 corners[] = {{0.5f, 0.5f}, {0, 0}, {1, 0}, {0, 1}, {1, 1}};  // indexed by position
  const Engine::Vector2 corner = corners[size_t(position)];
  rect.Pivot = rect.AnchorMin = rect.AnchorMax = corner;
  rect.AnchoredPosition = offset + (corners[0] - corner) * (2 * border);
}

void UIUtilities::SetSliderPosition(Engine::UiRect& rect) {
  rect.AnchorMin = {0, 0};
  rect.AnchorMax = {1, 0};
  rect.Pivot = {0.5f, 0};
  rect.AnchoredPosition = {0, 20};
  rect.SizeDelta = {-100, 5};  // a margin of 50 on both sides
}

}  // namespace Kestrix::VideoStreaming
