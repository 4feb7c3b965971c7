#pragma once

#include "engine/ui/Graphic.h"

namespace Quib {

// Draws the letters of a text with a bevel, a slant, a gradient or a picture over them. The gradient colours the
// letters themselves. The shader gets the rest from a material of this text's own, and from additional data in each
// corner of a letter.
class FontFX : public Engine::MeshEffect {
 public:
  NESTED_ENUM(Direction, Horizontal = 0, Vertical = 1)
  NESTED_ENUM(CharacterMode, EachCharacter = 0, WholeText = 1)

  float BevelStrength = 0.3f;
  float BevelAngle = 135;  // degrees; where the light comes from
  Engine::Color BevelShadowColor{0, 0, 0, 1}, BevelHighlightColor;
  bool UseBevel = false;
  float SkewAmount = 40;
  bool UseSkew = false;
  Engine::Color GradientStartColor, GradientEndColor;
  Direction GradientDirection = Direction::Horizontal;
  CharacterMode GradientMode = CharacterMode::EachCharacter;
  bool UseGradient = false;
  Engine::Ref<Engine::Texture> TextureToUse;
  CharacterMode TextureMode = CharacterMode::EachCharacter;
  bool ScrollTexture = false;
  Engine::Vector2 ScrollSpeed;
  bool UseTexture = false;
  bool UseDistortion = false;
  float DistortionAmount = 0;

  void HandleFrame() override { UpdateParameters(); }
  void UpdateParameters();
  void Modify(Engine::VertexList& mesh) override;

 private:
  static Engine::Ref<Engine::Material> BaseMaterial();
  void SetKeyword(const char* property, const char* keyword, bool isOn);

  bool _useGlobalX = false, _useGlobalY = true;  // the picture spans the whole text along that axis
  bool _generateRightAsNormal = false;           // true once a bevel was used: the shader needs the letters' directions
  bool _hasMissedMaterial = false;
  Engine::Ref<Engine::Material> _material;
  Engine::Ref<Engine::Label> _text;
  DESCRIBED(FontFX)
};

// Pictures that letters can be filled with, by name.
class FontFXTexturePresets : public Engine::DataAsset {
 public:
  struct Preset {
    std::string Name;
    Engine::Ref<Engine::Texture> TextureToUse;
    FontFX::CharacterMode TextureMode = FontFX::CharacterMode::EachCharacter;
    bool ScrollTexture = false;
    Engine::Vector2 ScrollSpeed;
    RECORD(Preset)
  };
  std::vector<Preset> Presets;

  static Engine::Ref<FontFXTexturePresets> Instance();  // null: the game has no such pictures
  static std::vector<std::string> GetPresetOptions();
  static const Preset* GetPreset(std::string_view name);  // null if there is none
  DESCRIBED(FontFXTexturePresets)
};

}  // namespace Quib
