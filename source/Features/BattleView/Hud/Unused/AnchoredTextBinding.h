#pragma once

#include "source/Common/Bindings/TextBinding.h"

namespace Engine {
struct Image;
struct UiRect;
}  // namespace Engine

namespace Quib {

// A text at the end of the filled part of a bar. Without a bar it neither moves nor changes.
class AnchoredTextBinding : public TextBinding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;
  Engine::Vector2 GetValueMsgPos() const;  // without the offset

 private:
  Engine::Ref<Engine::Image> fillImage;
  Engine::Vector2 offset;
  Engine::Ref<Engine::UiRect> _rect;
  DESCRIBED(AnchoredTextBinding)
};

}  // namespace Quib
