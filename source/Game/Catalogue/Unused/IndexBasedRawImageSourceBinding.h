#pragma once

#include <vector>

#include "source/Common/Bindings/BaseLoadingWheelBinding.h"
#include "source/Common/Bindings/RawImageBindingSetup.h"

namespace Engine {
struct RawImage;
}  // namespace Engine

namespace Quib {

class IndexBasedRawImageSourceBinding : public Binding {  // by the place alone
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  std::vector<Engine::Ref<Engine::Texture>> _sources;
  Engine::Ref<Engine::RawImage> _texture;
  DESCRIBED(IndexBasedRawImageSourceBinding)
};

}  // namespace Quib
