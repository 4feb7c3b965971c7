#pragma once

#include "source/Common/Bindings/MeshMaterialInfo.h"
#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Graphic;
struct Image;
}  // namespace Engine

namespace Quib {

class IMeshImageMaterial;
enum class ECharacterRarity : int32_t;

// ---- Bindings for the material of a graphic

// The value is the graphic's material; any other value sets the default one.
class GraphicMaterialBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  bool _disableGraphicWhenNullValue = false;
  Engine::Ref<Engine::Graphic> _graphic;  // null: the one on its object
  DESCRIBED(GraphicMaterialBinding)
};

class CharacterRarityMaterialSetup : public Engine::DataAsset {
 public:
  // Null if there is no material for that rarity.
  Engine::Ref<Engine::Material> GetMaterial(ECharacterRarity rarity) const;

 private:
  std::vector<Engine::Ref<Engine::Material>> _materialsByRarity;
  DESCRIBED(CharacterRarityMaterialSetup)
};

// The material that belongs to a rarity, or to a character (GICharacter).
class CharacterRarityGraphicMaterialBinding : public GraphicMaterialBinding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<CharacterRarityMaterialSetup> _setup;
  DESCRIBED(CharacterRarityGraphicMaterialBinding)
};

// Sets a number, colour or picture of its object's shader. Other objects with the same material don't change.
class MaterialCopyAndShaderParameterBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  std::string _shaderProperty;
  Engine::Ref<Engine::Material> _material;
  DESCRIBED(MaterialCopyAndShaderParameterBinding)
};

// What a mesh on the interface looks like: a MeshMaterialInfo. Another kind of value is an error.
class SetMeshMaterialBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  virtual void SetMeshMaterial(const MeshMaterialInfo& info);  // missing parts of `info` change nothing

 private:
  bool _isSetMesh = true;  // on a SetMeshMaterials, else on a MeshImage
  Engine::Ref<IMeshImageMaterial> _meshImageMaterial;
  DESCRIBED(SetMeshMaterialBinding)
};

// One of the pictures in the material of the image on its object.
class TextureMaterialImageBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  std::string _textureVar = "_UV1Tex";
  Engine::Ref<Engine::Material> _material;
  Engine::Ref<Engine::Image> _imageComponent;
  DESCRIBED(TextureMaterialImageBinding)
};

// The picture of a mesh on the interface: a texture or a sprite.
class TextureSetMeshMaterialsBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<IMeshImageMaterial> _meshImageMaterial;
  Engine::Ref<Engine::Texture> _texture;  // the last one
  DESCRIBED(TextureSetMeshMaterialsBinding)
};

// The graphic on its object is of another colour while a flag is true.
class ToggleGraphicColorBinding : public Binding {
 public:
  Engine::Color ColorToSet;
  bool Inverse = false;
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Color _originalColor;
  DESCRIBED(ToggleGraphicColorBinding)
};

// A graphic's colour while a flag is true, or not known, and while it is false.
class MaskableGraphicColorSwapper : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::Graphic> _maskableGraphic;  // null: the one on its object
  Engine::Color _activated, _deactivated;
  DESCRIBED(MaskableGraphicColorSwapper)
};

}  // namespace Quib
