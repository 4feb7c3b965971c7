#pragma once

#include "engine/render/Renderer.h"

namespace Quib {

// Gives a card its own shader values. Animations change the fields, and before each frame they are copied to a material
// that only this card uses. While the component is disabled, the card has its original material.
class CardMaterialHelper : public Engine::Component {
 public:
  void ReAssignMaterial();
  void ReAssignMaterial(const Engine::Ref<Engine::Material>& newMaterial);
  virtual void OnPreRenderCanvas() = 0;
  void HandleEnable() override;
  void HandleDisable() override;

 protected:
  virtual Engine::Ref<Engine::Material> Shown() const = 0;
  virtual void Show(const Engine::Ref<Engine::Material>& material) = 0;
  void Set(Engine::NameId property, Engine::Any value) const;

 private:
  Engine::Ref<Engine::Material> _referenceMaterial, _materialInstance;
  DESCRIBED(CardMaterialHelper)
};

// Bends and smears a card in the 3D scene as it moves.
class CardBendHelper : public CardMaterialHelper {
 public:
  void OnPreRenderCanvas() override;

 protected:
  Engine::Ref<Engine::Material> Shown() const override;
  void Show(const Engine::Ref<Engine::Material>& material) override;

 private:
  Engine::Ref<Engine::MeshRenderer> Card() const;

  Engine::Ref<Engine::MeshRenderer> _graphic;  // null: the one beside it
  Engine::Color _Color{0.92f, 0.92f, 0.92f, 1};
  float _bendPower = 0, _bendPosition = 0;
  float _smearStrength = 0, _smearInfluence = 0, _smearPosition = 0, _smearRotation = 0;
  DESCRIBED(CardBendHelper)
};

}  // namespace Quib
