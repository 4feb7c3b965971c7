#include "source/Common/Components/FontFX.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <span>

#include "engine/assets/Resources.h"
#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

DESCRIBE(FontFX, Engine::MeshEffect, BevelStrength, BevelAngle, BevelShadowColor, BevelHighlightColor, UseBevel,
         SkewAmount, UseSkew, GradientStartColor, GradientEndColor, GradientDirection, GradientMode, UseGradient,
         TextureToUse, TextureMode, ScrollTexture, ScrollSpeed, UseTexture, UseDistortion, DistortionAmount);
DESCRIBE(FontFXTexturePresets, Engine::DataAsset, Presets);
DESCRIBE(FontFXTexturePresets::Preset, void, Name, TextureToUse, TextureMode, ScrollTexture, ScrollSpeed);

// ---- Data in the material

Engine::Ref<Engine::Material> FontFX::BaseMaterial() {
  return Engine::Resources::Load<Engine::Material>("FontFX_BaseMaterial");
}

void FontFX::SetKeyword(const char* property, const char* keyword, bool isOn) {
  _material->Set(property, isOn ? 1.0f : 0.0f);
  if (isOn) {
    _material->Keywords.insert(keyword);
  } else {
    _material->Keywords.erase(keyword);
  }
}

void FontFX::UpdateParameters() {
  if (!_text) _text = Owner().Find<Engine::Label>();
  if (!_material) {
    const auto base = BaseMaterial();
    if (!base && !std::exchange(_hasMissedMaterial, true)) {
      QuibDebug::LogError("[FontFX] Could not find FontFX_BaseMaterial!");
    }
    if (!base) return;
    _material = Engine::CopyAsset(base);
  }
  if (_text) _text->Material = _material;

  SetKeyword("_UseBevel", "BEVEL_ON", UseBevel);
  if (UseBevel) {
    constexpr float largestOffset = 0.15f;
    const float angle = BevelAngle * std::numbers::pi_v<float> / 180;
    _generateRightAsNormal = true;
    _material->Set("_ShadowColor", BevelShadowColor);
    _material->Set("_ShineColor", BevelHighlightColor);
    _material->Set("_OffsetX", -largestOffset * BevelStrength * std::cos(angle));
    _material->Set("_OffsetY", -largestOffset * BevelStrength * std::sin(angle));
  }
  SetKeyword("_UseSkew", "SKEW_ON", UseSkew);
  if (UseSkew) _material->Set("_SkewFactor", SkewAmount);
  SetKeyword("_UseTexture", "TEXTURE_ON", UseTexture);
  if (UseTexture) {
    _material->Set("_UV1Tex", TextureToUse);
    _useGlobalX = _useGlobalY = TextureMode == CharacterMode::WholeText;
  }
  SetKeyword("_UseScroll", "SCROLL_ON", UseTexture && ScrollTexture);
  if (UseTexture && ScrollTexture) {
    _material->Set("_SpeedX", ScrollSpeed.X);
    _material->Set("_SpeedY", ScrollSpeed.Y);
  }
  _material->Set("_RandomLerp", UseDistortion ? DistortionAmount : 0.0f);
}

// ---- Data in each corner of a letter

using Letter = std::span<Engine::Vertex>;
struct Bounds {
  Engine::Vector2 Low, High;
};

static Bounds Around(Letter vertices, Engine::Vector3 first) {
  Bounds bounds{{first.X, first.Y}, {first.X, first.Y}};
  for (const Engine::Vertex& vertex : vertices) {
    const Engine::Vector3& at = vertex.Position;
    bounds.Low = {std::min(bounds.Low.X, at.X), std::min(bounds.Low.Y, at.Y)};
    bounds.High = {std::max(bounds.High.X, at.X), std::max(bounds.High.Y, at.Y)};
  }
  return bounds;
}

static float Share(float value, float low, float high) {
  return low == high ? 0 : std::clamp((value - low) / (high - low), 0.0f, 1.0f);
}

// The direction of a letter's lower edge in its font's picture, and the letter's height there.
static Engine::Vector3 RunOf(Letter letter, const Bounds& bounds) {
  Engine::Vector2 left, right;
  const auto [lowest, highest] = std::ranges::minmax(letter, {}, [](const auto& vertex) { return vertex.Uv[0].Y; });
  for (const Engine::Vertex& vertex : letter) {
    if (vertex.Position.Y != bounds.Low.Y) continue;
    if (vertex.Position.X == bounds.Low.X) left = {vertex.Uv[0].X, vertex.Uv[0].Y};
    if (vertex.Position.X == bounds.High.X) right = {vertex.Uv[0].X, vertex.Uv[0].Y};
  }
  const Engine::Vector2 run = right - left;
  const float length = run.Length() > 0.00001f ? run.Length() : INFINITY;
  return {run.X / length, run.Y / length, highest.Uv[0].Y - lowest.Uv[0].Y};
}

void FontFX::Modify(Engine::VertexList& mesh) {
  const Bounds text = Around(mesh.Quads, {});  // always with the text's own origin
  for (size_t quad = 0; quad + 4 <= mesh.Quads.size(); quad += 4) {
    const Letter letter(&mesh.Quads[quad], 4);
    const Bounds own = Around(letter, letter[0].Position);
    const Bounds& across = _useGlobalX ? text : own;
    const Bounds& up = _useGlobalY ? text : own;
    const Bounds& gradient = GradientMode == CharacterMode::WholeText ? text : own;
    const Engine::Vector3 run = _generateRightAsNormal ? RunOf(letter, own) : Engine::Vector3();
    for (Engine::Vertex& vertex : letter) {
      const Engine::Vector3 at = vertex.Position;
      vertex.Uv[1] = {Share(at.X, across.Low.X, across.High.X), Share(at.Y, up.Low.Y, up.High.Y), 0, 0};
      if (_generateRightAsNormal) vertex.Normal = run;
      if (!UseGradient) continue;
      const float share = GradientDirection == Direction::Vertical ? Share(at.Y, gradient.Low.Y, gradient.High.Y)
                                                                   : Share(at.X, gradient.Low.X, gradient.High.X);
      vertex.Color = GradientStartColor + (GradientEndColor - GradientStartColor) * share;
    }
  }
}

// ---- Pictures to fill letters with

Engine::Ref<FontFXTexturePresets> FontFXTexturePresets::Instance() {
  return Engine::Resources::LoadIfThere<FontFXTexturePresets>("FontFX Texture Presets");
}

std::vector<std::string> FontFXTexturePresets::GetPresetOptions() {
  const auto presets = Instance();
  if (!presets) return {"None"};
  std::vector<std::string> names;
  for (const Preset& preset : presets->Presets) names.push_back(preset.Name);
  return names;
}

const FontFXTexturePresets::Preset* FontFXTexturePresets::GetPreset(std::string_view name) {
  const auto presets = Instance();
  if (!presets) return nullptr;
  const auto found = std::ranges::find(presets->Presets, name, &Preset::Name);
  return found == presets->Presets.end() ? nullptr : &*found;
}

}  // namespace Quib
