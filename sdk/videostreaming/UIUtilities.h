#pragma once

#include "engine/ui/Controls.h"

namespace Kestrix::VideoStreaming {

ENUM(UIPosition, Center, BottomLeft, BottomRight, TopLeft, TopRight);

// Creates the controls of the video player: copies of their templates, or plain ones without a template. Each is added
// to the list, which is used to attach and fade all of them.
struct UIUtilities {
  using Template = Engine::Ref<Engine::SceneObject>;
  using ControlList = std::vector<Engine::Ref<Engine::SceneObject>>;

  static Engine::Button& CreateButton(const std::string& name, Engine::Ref<Engine::Sprite> sprite,
                                      Engine::Callback<void()> clickAction, Engine::Vector2 size, ControlList& controls,
                                      const Template& original);
  static Engine::Slider& CreateSlider(const std::string& name, Engine::Ref<Engine::Sprite> handleSprite,
                                      ControlList& controls, const Template& original);
  static Engine::Label& CreateTextElement(const std::string& name, Engine::Ref<Engine::Font> customFont,
                                          ControlList& controls, const Template& original);
  static Engine::Image& CreateLoadingImage(const std::string& name, Engine::Ref<Engine::Sprite> sprite,
                                           Engine::Vector2 size, ControlList& controls, const Template& original);
  static void SetUIElementPosition(Engine::UiRect& rect, UIPosition position, Engine::Vector2 offset = {});
  static void SetSliderPosition(Engine::UiRect& rect);  // at the lower edge
};

}  // namespace Kestrix::VideoStreaming
