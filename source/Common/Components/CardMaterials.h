#pragma once

#include "engine/render/Renderer.h"

namespace Quib {

// A card with shader values of its own: animations move the fields, and before each picture they go into a copy of the
// material that no other card is drawn with. While it is off, the card has its original material again.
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

// Bends and smears a card in the world as it moves.
class CardBendHelper : public CardMaterialHelper {
 public:
  void OnPreRenderCanvas() override;

 protected:
  Engine::Ref<Engine::Material> Shown() const override;
  void Show(const Engine::Ref<Engine::Material>& material) override;

 private:
  Engine::Ref<Engine::MeshRenderer> Card() const;

  Engine::Ref<Engine::MeshRenderer> _graphic;  // none: the one beside it
  Engine::Color _Color{0.92f, 0.92f, 0.92f, 1};
  float _bendPower = 0, _bendPosition = 0;
  float _smearStrength = 0, _smearInfluence = 0, _smearPosition = 0, _smearRotation = 0;
  DESCRIBED(CardBendHelper)
};

}  // namespace Quib
