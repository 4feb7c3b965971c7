#pragma once

#include "source/Common/Components/CardMaterials.h"
#include "source/Common/Components/MeshImage.h"

namespace Quib {

// Fades a card of the interface.
class CardUIHelper : public CardMaterialHelper {
 public:
  void OnPreRenderCanvas() override;

 protected:
  Engine::Ref<Engine::Material> Shown() const override;
  void Show(const Engine::Ref<Engine::Material>& material) override;

 private:
  Engine::Ref<MeshImage> Card() const;

  Engine::Ref<MeshImage> _graphic;  // null: the one beside it
  float _Alpha = 1;
  DESCRIBED(CardUIHelper)
};

}  // namespace Quib
