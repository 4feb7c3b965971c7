#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/render/Material.h"
#include "engine/ui/Layout.h"

namespace Engine {

struct Vertex {
  Vector3 Position, Normal;
  Vector4 Tangent;
  Engine::Color Color;
  std::array<Vector4, 4> Uv;
  // The character that a label shows in this quad, or a code for Label::PictureOf; 0: part of the graphic's texture.
  char32_t Letter = 0;
  uint8_t Style = 0;  // of the character: RichText::Bold, RichText::Slanted
};
// Four vertices per quad: upper left, upper right, lower right, lower left. The triangle stream has six: 0 1 2, 2 3 0.
struct VertexList {
  std::vector<Vertex> Quads;
  std::vector<Vertex> Triangles() const;
  void SetTriangles(const std::vector<Vertex>& stream);
};

// Base class of everything visible on a rectangle.
struct Graphic : UiComponent, Sized {
  Engine::Color Color;
  Ref<Engine::Material> Material;                    // empty: the default material
  bool ReceivesPointer = true;                       // also while transparent
  float Alpha = 1;                                   // multiplied by the colour's alpha
  Ref<Engine::Material> OwnMaterial();               // replaces the material by a private copy on the first call
  virtual Ref<Engine::Texture> MainTexture() const;  // White when there is none
  virtual void UseNativeSize() {}                    // takes the size of its picture, if it has one
  virtual void BuildMesh(VertexList& mesh);
  VertexList Mesh();  // BuildMesh, then every MeshEffect in order; on demand only
  LayoutSize SizeAlong(int32_t) const override { return {}; }

 private:
  Ref<Engine::Material> _ownMaterial;
  DESCRIBED(Graphic)
};

struct MeshEffect : UiComponent {
  virtual void Modify(VertexList& mesh) = 0;  // also called while disabled
  DESCRIBED(MeshEffect)
};
struct ShadowEffect : MeshEffect {  // draws a copy of the graphic behind it, moved by Distance
  Engine::Color Color{0, 0, 0, 0.5f};
  Vector2 Distance{1, -1};
  void Modify(VertexList& mesh) override;
  DESCRIBED(ShadowEffect)
};

struct Image : Graphic {
  Ref<Engine::Sprite> Sprite, OverrideSprite;
  std::string Kind = "Simple";  // Simple, Sliced, Filled
  float FillAmount = 1;         // from the left
  bool KeepsAspect = false;
  void UseNativeSize() override;
  Ref<Engine::Texture> MainTexture() const override;
  void BuildMesh(VertexList& mesh) override;
  LayoutSize SizeAlong(int32_t axis) const override;

 private:
  const Engine::Sprite* Shown() const;
  Vector2 NativeSize() const;
  DESCRIBED(Image)
};
struct RawImage : Graphic {
  Ref<Engine::Texture> Texture;
  void UseNativeSize() override;
  Ref<Engine::Texture> MainTexture() const override;
  LayoutSize SizeAlong(int32_t axis) const override;
  DESCRIBED(RawImage)
};

struct Mask : UiComponent {
  bool IsRectangle = true;  // a rectangular mask also blocks taps outside it
  DESCRIBED(Mask)
};

// Shows a text, plain or with tags, in the interface or in the scene. Lines are wrapped at the width of the rectangle.
struct Label : Graphic {
  std::string Text;
  Ref<Engine::Font> Font;
  Ref<Atlas> Sprites;                    // the pictures used by its tags
  float FontSize = 24, MinFontSize = 0;  // if MinFontSize is set, the text shrinks to fit the box
  std::string Alignment = "MiddleCenter", Style, Overflow;
  std::string GradientPreset;                 // has no effect: CornerColors holds the colours
  std::array<Engine::Color, 4> CornerColors;  // in the order of UiRect's corners
  bool SizesOwnContainer = false;             // adds a SizeFitter
  Ref<Engine::Material> SharedFontMaterial;   // empty: that of the font
  Ref<Engine::Material> OwnFontMaterial();    // replaces the shared one by a private copy, unless it is that copy
  std::string PlainText() const;              // without tags
  // The size without line wrapping. A character is as wide as in the font, a line 1.2 times as high as the font size.
  Vector2 PreferredSize() const;
  Ref<Sprite> PictureOf(char32_t letter) const;  // for a Vertex::Letter; empty if that is a character
  int32_t LinkAt(Vector2 screen) const;          // -1 if there is none
  std::string LinkId(int32_t index) const;
  Event<const std::string&> LinkClicked;

  Ref<Engine::Texture> MainTexture() const override;
  void BuildMesh(VertexList& mesh) override;          // adds one quad per character
  LayoutSize SizeAlong(int32_t axis) const override;  // the height is that of the text wrapped at the current width
  uint32_t SizeVersion() const override { return Measure().Version; }
  void HandleEnable() override;
  void HandleLateFrame() override;

 private:
  // The last measurement, reused until the text, the font size or a width that affects the wrapping changes.
  struct Measured {
    std::string Text;
    float FontSize = 0;
    Vector2 Size;
    float Width = 0, Height = 0;  // Width: of the rectangle; Height: of the text wrapped at it
    uint32_t Version = 0;
  };
  const Measured& Measure() const;
  std::optional<char32_t> LetterOf(const std::string& picture) const;
  std::vector<std::pair<size_t, Rect>> Places(const struct RichText& text) const;  // index and box of each character

  mutable Measured _measured;
  Ref<Engine::Material> _ownFontMaterial;
  Ref<Component> _linkTarget;
  DESCRIBED(Label)
};

}  // namespace Engine
