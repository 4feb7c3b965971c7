#pragma once

#include "engine/render/Material.h"
#include "engine/ui/UiRect.h"

namespace Engine {

struct Vertex {
  Vector3 Position, Normal;
  Vector4 Tangent;
  Engine::Color Color;
  std::array<Vector4, 4> Uv;
};
struct VertexList {
  std::vector<Vertex> Quads;
  std::vector<Vertex> Triangles() const;
  void SetTriangles(const std::vector<Vertex>& stream);
};  // 4 a quad; 6 in the stream
struct Graphic : Component {
  Engine::Color Color;
  Ref<Engine::Material> Material;                    // none: the default one
  bool ReceivesPointer = true;                       // also when transparent
  float Alpha = 1;                                   // value, beside that of the colour
  virtual Ref<Engine::Texture> MainTexture() const;  // White when there is none
  virtual void BuildMesh(VertexList& mesh);
  VertexList Mesh();  // BuildMesh, then every MeshEffect in order; on demand only
};
struct MeshEffect : Component {
  virtual void Modify(VertexList& mesh) = 0;
};  // also while disabled
struct ShadowEffect : MeshEffect {
  Engine::Color Color;
  Vector2 Distance{1, -1};
};  // outlines too
struct Image : Graphic {
  Ref<Engine::Sprite> Sprite, OverrideSprite;
  std::string Kind = "Simple";
  float FillAmount = 1;
  bool KeepsAspect = false;
  void UseNativeSize();
};  // Kind: Simple, Sliced, Filled
struct RawImage : Graphic {
  Ref<Engine::Texture> Texture;
  void UseNativeSize();
};
struct Mask : Component {
  bool IsRectangle = true;
};                        // a rectangle also cuts off the pointer
struct Label : Graphic {  // all texts, plain or with tags, in the interface or the scene
  std::string Text;
  Ref<Engine::Font> Font;
  float FontSize = 24, MinFontSize = 0, MaxFontSize = 0;                    // a maximum: fits the box
  std::string Alignment = "MiddleCenter", Style, Overflow, GradientPreset;  // values
  std::array<Engine::Color, 4> CornerColors;
  bool SizesOwnContainer = false;
  Ref<Engine::Material> SharedFontMaterial;  // none: the font's
  Ref<Engine::Material> OwnFontMaterial();   // first call: a private copy
  std::string PlainText() const;             // without tags
  Vector2 PreferredSize()
      const;  // a character is half its size wide (wide scripts and pictures: whole), a line 1.2 high
  int32_t LinkAt(Vector2 screen) const;  // -1: none
  std::string LinkId(int32_t index) const;
  Event<const std::string&> LinkClicked;
};

}  // namespace Engine
