#pragma once

#include "engine/animation/Curve.h"
#include "engine/ui/Graphic.h"

namespace Quib {

// A text whose letters stand along a curve: its heights over the text from 0 at the left to 1 at the right, the more
// the longer the text is.
class CurvedRichText : public Engine::Label {
 public:
  void BuildMesh(Engine::VertexList& mesh) override;

 private:
  bool _enableVertexWarping = true;
  Engine::Curve _vertexCurve{{{0, 0}, {0.5f, -1}, {1, 0}}};
  float _scaleMultiplierPerCharacter = 1;
  DESCRIBED(CurvedRichText)
};

// Sets the look of the text beside it in each frame, because clips may change its fields. Ignores properties that the
// font's material doesn't have.
class RichTextMaterialModifier : public Engine::Component {
 public:
  Engine::Ref<Engine::Material> OverrideFontMaterial;  // in place of the font's
  bool Initialized = false;

  void HandleCreation() override;
  void HandleLateFrame() override { OnPreRenderCanvas(); }

  const Engine::Ref<Engine::Label>& Text() const { return _label; }
  const Engine::Ref<Engine::Material>& Material() const { return _material; }
  void SetMaterialFloatProperty(Engine::NameId property, float value);
  void SetMaterialColorProperty(Engine::NameId property, Engine::Color value);
  void UpdateMaterial(bool initialize);

 protected:
  virtual void InitializeReferences();
  virtual void InitializeParameters() { Initialized = true; }
  virtual void OnPreRenderCanvas();

  Engine::Ref<Engine::Label> _label;  // null: on the same object
  Engine::Ref<Engine::Material> _material;
  DESCRIBED(RichTextMaterialModifier)
};

class RichTextOutlineColor : public RichTextMaterialModifier {
 protected:
  void OnPreRenderCanvas() override;

 private:
  Engine::Color _outlineColor{0.5f, 0.5f, 0.5f, 1};
  DESCRIBED(RichTextOutlineColor)
};

// All that a text's material can do, and a gradient over its letters.
class RichTextShaderAnimation : public RichTextMaterialModifier {
 public:
  void HandleSceneStart() override;

 protected:
  void OnPreRenderCanvas() override;

 private:
  void InitializeGradient();

  float _faceDilate = 0.04f, _lightAngle = 2.28f, _outlineThickness = 0.065f, _specularPower = 1,
        _bevelRoundness = 0.433f, _bevelWidth = 0, _bevelClamp = 0;
  Engine::Vector2 _underlayOffset{-0.011f, -0.111f};
  Engine::Color _outlineColor;
  bool _animGradient = false;
  Engine::Color _gradientColorTop, _gradientColorBottom;
  DESCRIBED(RichTextShaderAnimation)
};

}  // namespace Quib
