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
  char32_t Letter = 0;  // that a label shows in this quad, or what Label::PictureOf knows; 0: the graphic's texture
  uint8_t Style = 0;    // of the letter: RichText::Bold, RichText::Slanted
};
// 4 a quad: upper left, upper right, lower right, lower left; 6 in the stream of triangles: 0 1 2, 2 3 0.
struct VertexList {
  std::vector<Vertex> Quads;
  std::vector<Vertex> Triangles() const;
  void SetTriangles(const std::vector<Vertex>& stream);
};

// Whatever can be seen on a rectangle.
struct Graphic : UiComponent, Sized {
  Engine::Color Color;
  Ref<Engine::Material> Material;                    // none: the default one
  bool ReceivesPointer = true;                       // also when transparent
  float Alpha = 1;                                   // times that of the colour
  Ref<Engine::Material> OwnMaterial();               // first call: a private copy, which nobody else is drawn with
  virtual Ref<Engine::Texture> MainTexture() const;  // White when there is none
  virtual void UseNativeSize() {}                    // that of its picture, if it shows one
  virtual void BuildMesh(VertexList& mesh);
  VertexList Mesh();  // BuildMesh, then every MeshEffect in order; on demand only
  LayoutSize SizeAlong(int32_t) const override { return {}; }

 private:
  Ref<Engine::Material> _ownMaterial;
  DESCRIBED(Graphic)
};

struct MeshEffect : UiComponent {
  virtual void Modify(VertexList& mesh) = 0;  // also while disabled
  DESCRIBED(MeshEffect)
};
struct ShadowEffect : MeshEffect {  // outlines too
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
  bool IsRectangle = true;  // a rectangle also cuts off the pointer
  DESCRIBED(Mask)
};

// All texts, plain or with tags, in the interface or the scene. Lines break at the width of the rectangle.
struct Label : Graphic {
  std::string Text;
  Ref<Engine::Font> Font;
  Ref<Atlas> Sprites;                    // the pictures that its tags name
  float FontSize = 24, MinFontSize = 0;  // with a smallest size the text fits the box
  std::string Alignment = "MiddleCenter", Style, Overflow;
  std::string GradientPreset;                 // without effect: the colours stand in CornerColors
  std::array<Engine::Color, 4> CornerColors;  // in the order of UiRect's corners
  bool SizesOwnContainer = false;             // by a SizeFitter
  Ref<Engine::Material> SharedFontMaterial;   // none: the font's
  Ref<Engine::Material> OwnFontMaterial();    // first call: a private copy, which then is the shared one too
  std::string PlainText() const;              // without tags
  // A letter is as wide as the font draws it, a line 1.2 times as high as its letters. No line is broken for it.
  Vector2 PreferredSize() const;
  Ref<Sprite> PictureOf(char32_t letter) const;  // of a vertex; none: it is a letter
  int32_t LinkAt(Vector2 screen) const;          // -1: none
  std::string LinkId(int32_t index) const;
  Event<const std::string&> LinkClicked;

  Ref<Engine::Texture> MainTexture() const override;
  void BuildMesh(VertexList& mesh) override;          // a quad for each character
  LayoutSize SizeAlong(int32_t axis) const override;  // the height: in the width that it has now
  uint32_t SizeVersion() const override { return Measure().Version; }
  void HandleEnable() override;
  void HandleLateFrame() override;

 private:
  // What was last measured: nothing is measured again for a text that is still the same.
  struct Measured {
    std::string Text;
    float FontSize = 0;
    Vector2 Size;
    float Width = 0, Height = 0;  // of the rectangle; of the text broken at it
    uint32_t Version = 0;
  };
  const Measured& Measure() const;
  std::optional<char32_t> LetterOf(const std::string& picture) const;
  std::vector<std::pair<size_t, Rect>> Places(const struct RichText& text) const;  // letters and their boxes

  mutable Measured _measured;
  Ref<Engine::Material> _ownFontMaterial;
  Ref<Component> _linkTarget;
  DESCRIBED(Label)
};

}  // namespace Engine
