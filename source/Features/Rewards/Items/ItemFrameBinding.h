#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Graphic;
}

namespace Quib {

class GIModel;

// Colours the frame of an item by how rare it is.
class ItemFrameBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;
  static int32_t RarityOf(const GIModel& item);  // 0 common … 3 the rarest

 private:
  std::vector<Engine::Color> _colors;  // by rarity, from common on; the last one serves for all higher ones
  Engine::Ref<Engine::Graphic> _graphic;
  DESCRIBED(ItemFrameBinding)
};

}  // namespace Quib
