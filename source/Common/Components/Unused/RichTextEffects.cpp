/*
 * Bends a label's text along a curve, and drives a label's font material from fields that can be
 * animated. CurvedRichText lets the label build its letters first and then moves their corners.
 * The modifiers find a label, take its own material and write their values into it in
 * OnPreRenderCanvas. An override calls the base first, because that is what fetches a missing
 * label or material.
 */
#include "source/Common/Components/Unused/RichTextEffects.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "engine/ui/RichText.h"

namespace Quib {

DESCRIBE(CurvedRichText, Engine::Label, _enableVertexWarping, _vertexCurve, _scaleMultiplierPerCharacter);
DESCRIBE(RichTextMaterialModifier, Engine::Component, OverrideFontMaterial, _label);
DESCRIBE(RichTextOutlineColor, RichTextMaterialModifier, _outlineColor);
DESCRIBE(RichTextShaderAnimation, RichTextMaterialModifier, _faceDilate, _lightAngle, _underlayOffset,
         _outlineThickness, _specularPower, _bevelRoundness, _bevelWidth, _bevelClamp, _outlineColor, _animGradient,
         _gradientColorTop, _gradientColorBottom);

// ---- Letters along a curve

void CurvedRichText::BuildMesh(Engine::VertexList& mesh) {
  // The list may already hold corners from elsewhere; only those the label adds after this point
  // are bent.
  const size_t first = mesh.Quads.size();
  Engine::Label::BuildMesh(mesh);
  const std::span<Engine::Vertex> letters = std::span(mesh.Quads).subspan(first);
  // The search for the outermost corners below needs at least one.
  if (!_enableVertexWarping || letters.empty()) return;

  const auto [leftmost, rightmost] =
      std::ranges::minmax(letters, {}, [](const Engine::Vertex& vertex) { return vertex.Position.X; });
  const float left = leftmost.Position.X, width = rightmost.Position.X - left;
  // The lift grows with the number of letters: at 0.5 a character, a text of 10 letters has scale
  // 5, and a curve value of 1 raises a letter by 5.
  const float scale = _scaleMultiplierPerCharacter * float(Engine::RichText(Text).Letters.size());
  const float step = 0.0001f;  // of the way along the text
  for (size_t i = 0; i + 4 <= letters.size(); i += 4) {
    const std::span<Engine::Vertex> corners =
        letters.subspan(i, 4);  // upper left, upper right, lower right, lower left
    // The middle of the letter's lower edge, about which it is turned.
    const float x = (corners[0].Position.X + corners[2].Position.X) / 2, y = corners[2].Position.Y;
    // Runs from 0 at the text's left edge to 1 at its right one, which is how the curve is read.
    const float place = (x - left) / width;
    const float height = _vertexCurve.At(place) * scale;
    // The slope is measured over a tiny step, with both sides in the text's units. In a text 200
    // wide the run is 0.02; a rise of 0.02 as well gives a length of about 0.0283, and cosine and
    // sine of about 0.707, so the letter leans by 45 degrees.
    const float rise = _vertexCurve.At(place + step) * scale - height, run = width * step;
    const float length = std::hypot(run, rise);
    const float cosine = run / length, sine = rise / length;
    for (Engine::Vertex& corner : corners) {
      // Both distances are taken before either coordinate is written, as the turn needs the old
      // values of both. The lift is added after the turn and so stays upright.
      const float fromX = corner.Position.X - x, fromY = corner.Position.Y - y;
      corner.Position.X = x + fromX * cosine - fromY * sine;
      corner.Position.Y = y + fromX * sine + fromY * cosine + height;
    }
  }
}

// ---- A material of its own

// Worked out once: they are set in each frame.
static const Engine::NameId _faceDilateId = "_FaceDilate", _lightAngleId = "_LightAngle",
                            _underlayOffsetXId = "_UnderlayOffsetX", _underlayOffsetYId = "_UnderlayOffsetY",
                            _outlineWidthId = "_OutlineWidth", _specularPowerId = "_SpecularPower",
                            _bevelRoundnessId = "_BevelRoundness", _bevelWidthId = "_BevelWidth",
                            _bevelClampId = "_BevelClamp", _outlineColorId = "_OutlineColor",
                            _underlayColorId = "_UnderlayColor";

void RichTextMaterialModifier::HandleCreation() {
  Engine::Component::HandleCreation();
  // Without an override the label is looked up later, by InitializeReferences.
  if (!OverrideFontMaterial) return;
  if (!_label) _label = Owner().Find<Engine::Label>();
  // Done at creation, so that the label has the override by the time UpdateMaterial asks it for
  // its own material.
  if (_label) _label->SharedFontMaterial = OverrideFontMaterial;
}

void RichTextMaterialModifier::OnPreRenderCanvas() {
  // Tested at each call, so a label or material that is missing is looked for again.
  if (!_label || !_material) InitializeReferences();
}

void RichTextMaterialModifier::InitializeReferences() {
  if (!_label) _label = Owner().Find<Engine::Label>();
  UpdateMaterial(Initialized);
}

void RichTextMaterialModifier::UpdateMaterial(bool initialize) {
  if (!_label) return;
  _material = _label->OwnFontMaterial();
  // A true argument only fetches the material again and leaves the parameters as they are.
  if (!initialize) InitializeParameters();
}

void RichTextMaterialModifier::SetMaterialFloatProperty(Engine::NameId property, float value) {
  // A property the shader doesn't have is passed over, so the same component can serve fonts with
  // different shaders.
  if (_material && _material->Has(property)) _material->Set(property, value);
}
void RichTextMaterialModifier::SetMaterialColorProperty(Engine::NameId property, Engine::Color value) {
  if (_material && _material->Has(property)) _material->Set(property, value);
}

void RichTextOutlineColor::OnPreRenderCanvas() {
  RichTextMaterialModifier::OnPreRenderCanvas();
  // Outline and underlay share the one colour.
  for (const auto property : {_outlineColorId, _underlayColorId}) SetMaterialColorProperty(property, _outlineColor);
}

// ---- All of it

void RichTextShaderAnimation::HandleSceneStart() {
  RichTextMaterialModifier::HandleSceneStart();
  // Fetched here rather than at the first OnPreRenderCanvas, because the gradient is read from the
  // label next.
  InitializeReferences();
  if (_label) InitializeGradient();
}

// The gradient begins as the text shows it.
void RichTextShaderAnimation::InitializeGradient() {
  // An animated gradient without a preset keeps its authored colours. With a preset, the preset is
  // cleared, since OnPreRenderCanvas leaves the corners alone while there is one, and the colours
  // start from the label's corners. Without animation the colours are just read.
  if (_animGradient && _label->GradientPreset.empty()) return;
  if (_animGradient) _label->GradientPreset.clear();
  // Corner 1 is an upper one and corner 0 a lower one, in the order that OnPreRenderCanvas writes
  // them.
  _gradientColorTop = _label->CornerColors[1];
  _gradientColorBottom = _label->CornerColors[0];
}

void RichTextShaderAnimation::OnPreRenderCanvas() {
  RichTextMaterialModifier::OnPreRenderCanvas();
  const std::pair<Engine::NameId, float> values[] = {{_faceDilateId, _faceDilate},
                                                     {_lightAngleId, _lightAngle},
                                                     {_underlayOffsetXId, _underlayOffset.X},
                                                     {_underlayOffsetYId, _underlayOffset.Y},
                                                     {_outlineWidthId, _outlineThickness},
                                                     {_specularPowerId, _specularPower},
                                                     {_bevelRoundnessId, _bevelRoundness},
                                                     {_bevelWidthId, _bevelWidth},
                                                     {_bevelClampId, _bevelClamp}};
  for (const auto& [property, value] : values) SetMaterialFloatProperty(property, value);
  for (const auto property : {_outlineColorId, _underlayColorId}) SetMaterialColorProperty(property, _outlineColor);
  // A preset that is set later takes over from the animated colours.
  if (!_animGradient || !_label || !_label->GradientPreset.empty()) return;
  // Corners 0 and 3 are the lower ones, 1 and 2 the upper ones, so the colour changes only from
  // top to bottom.
  _label->CornerColors = {_gradientColorBottom, _gradientColorTop, _gradientColorTop, _gradientColorBottom};
}

}  // namespace Quib
