#include "engine/ui/Graphic.h"

#include <algorithm>

#include "engine/ui/Pointer.h"
#include "engine/ui/RichText.h"

namespace Engine {

DESCRIBE(Graphic, UiComponent, Color, Material, ReceivesPointer, Alpha);
DESCRIBE(MeshEffect, UiComponent);
DESCRIBE(ShadowEffect, MeshEffect, Color, Distance);
DESCRIBE(Image, Graphic, Sprite, OverrideSprite, Kind, FillAmount, KeepsAspect);
DESCRIBE(RawImage, Graphic, Texture);
DESCRIBE(Mask, UiComponent, IsRectangle);
DESCRIBE(Label, Graphic, Text, Font, FontSize, MinFontSize, MaxFontSize, Alignment, Style, Overflow, GradientPreset,
         CornerColors, SizesOwnContainer, SharedFontMaterial);

// ---- Meshes

static constexpr size_t _triangles[] = {0, 1, 2, 2, 3, 0};  // of a quad

std::vector<Vertex> VertexList::Triangles() const {
  std::vector<Vertex> stream;
  stream.reserve(Quads.size() / 4 * std::size(_triangles));
  for (size_t quad = 0; quad + 4 <= Quads.size(); quad += 4) {
    for (size_t corner : _triangles) stream.push_back(Quads[quad + corner]);
  }
  return stream;
}

void VertexList::SetTriangles(const std::vector<Vertex>& stream) {
  Quads.clear();
  for (size_t quad = 0; quad + std::size(_triangles) <= stream.size(); quad += std::size(_triangles)) {
    for (size_t corner : {0, 1, 2, 4}) Quads.push_back(stream[quad + corner]);
  }
}

// The colours in the order of UiRect's corners.
static void AddQuad(VertexList& mesh, const Rect& at, const Rect& texture, const std::array<Color, 4>& colors) {
  auto add = [&](float x, float y, const Color& color) {
    Vertex vertex{{at.X + at.Width * x, at.Y + at.Height * y, 0}, {0, 0, -1}, {1, 0, 0, -1}, color, {}};
    vertex.Uv[0] = {texture.X + texture.Width * x, texture.Y + texture.Height * y, 0, 0};
    mesh.Quads.push_back(vertex);
  };
  add(0, 1, colors[1]);
  add(1, 1, colors[2]);
  add(1, 0, colors[3]);
  add(0, 0, colors[0]);
}

static constexpr Rect _wholeTexture{0, 0, 1, 1};

Ref<Texture> Graphic::MainTexture() const { return Engine::Texture::White(); }

void Graphic::BuildMesh(VertexList& mesh) {
  AddQuad(mesh, GetRect().Local(), _wholeTexture, {Color, Color, Color, Color});
}

VertexList Graphic::Mesh() {
  VertexList mesh;
  BuildMesh(mesh);
  for (MeshEffect* effect : Owner().FindAll<MeshEffect>()) effect->Modify(mesh);
  return mesh;
}

void ShadowEffect::Modify(VertexList& mesh) {
  std::vector<Vertex> shadow = mesh.Quads;
  for (Vertex& vertex : shadow) {
    vertex.Position += Vector3{Distance.X, Distance.Y, 0};
    vertex.Color = {Color.R, Color.G, Color.B, Color.A * vertex.Color.A};
  }
  mesh.Quads.insert(mesh.Quads.begin(), shadow.begin(), shadow.end());  // drawn first, so it lies below
}

// ---- Pictures

const Sprite* Image::Shown() const { return OverrideSprite ? OverrideSprite.Get() : Sprite.Get(); }

Ref<Texture> Image::MainTexture() const {
  const Engine::Sprite* shown = Shown();
  return shown && shown->Texture ? shown->Texture : Graphic::MainTexture();
}

Vector2 Image::NativeSize() const {
  constexpr float pixelsPerUnit = 100;  // of a sprite that is shown as large as its picture
  const Engine::Sprite* shown = Shown();
  if (!shown || shown->PixelsPerUnit <= 0) return {};
  return Vector2{shown->Rect.Width, shown->Rect.Height} * (pixelsPerUnit / shown->PixelsPerUnit);
}

static void SetSize(UiRect& rect, Vector2 size) {
  rect.SetSize(0, size.X);
  rect.SetSize(1, size.Y);
}

void Image::UseNativeSize() {
  if (Shown()) SetSize(GetRect(), NativeSize());
}

LayoutSize Image::SizeAlong(int32_t axis) const {
  if (Kind == "Sliced") return {};  // fits any size
  return {0, axis == 0 ? NativeSize().X : NativeSize().Y, 0};
}

void Image::BuildMesh(VertexList& mesh) {
  Rect at = GetRect().Local();
  const Engine::Sprite* shown = Shown();
  if (Vector2 native = NativeSize(); KeepsAspect && native.X > 0 && native.Y > 0) {
    float scale = std::min(at.Width / native.X, at.Height / native.Y);
    Vector2 pivot = GetRect().Pivot;
    at = {-native.X * scale * pivot.X, -native.Y * scale * pivot.Y, native.X * scale, native.Y * scale};
  }
  Rect texture = _wholeTexture;
  if (shown && shown->Texture) {
    auto width = float(std::max(shown->Texture->Width, 1));
    auto height = float(std::max(shown->Texture->Height, 1));
    texture = {shown->Rect.X / width, shown->Rect.Y / height, shown->Rect.Width / width, shown->Rect.Height / height};
  }
  if (Kind == "Filled") {
    float filled = std::clamp(FillAmount, 0.0f, 1.0f);
    if (filled == 0) return;
    at.Width *= filled;
    texture.Width *= filled;
  }
  AddQuad(mesh, at, texture, {Color, Color, Color, Color});
}

Ref<Texture> RawImage::MainTexture() const { return Texture ? Texture : Graphic::MainTexture(); }

LayoutSize RawImage::SizeAlong(int32_t axis) const {
  return {0, Texture ? float(axis == 0 ? Texture->Width : Texture->Height) : 0, 0};
}

void RawImage::UseNativeSize() {
  if (Texture) SetSize(GetRect(), {float(Texture->Width), float(Texture->Height)});
}

// ---- Texts

// Sits beside a label only while its text has links: one without them must leave a click to the button below.
struct LinkTarget : UiComponent, IClickHandler {
  void HandleClick(PointerEvent& event) override {
    Ref<Label> label = Owner().Find<Label>();
    int32_t link = label ? label->LinkAt(event.Position) : -1;
    if (link >= 0) label->LinkClicked.Raise(label->LinkId(link));
  }
  DESCRIBED(LinkTarget)
};
DESCRIBE(LinkTarget, UiComponent);

void Label::HandleEnable() {
  _linkTarget = Owner().Find<LinkTarget>();  // a copied label brings its own
  HandleLateFrame();
}

void Label::HandleLateFrame() {
  if (SizesOwnContainer) {
    auto& fitter = Owner().Require<SizeFitter>();
    fitter.FitsWidth = fitter.FitsHeight = true;
  }
  bool hasLinks = Text.find("<link") != std::string::npos;
  if (hasLinks == bool(_linkTarget)) return;
  if (hasLinks) {
    _linkTarget = Owner().Add<LinkTarget>();
  } else {
    Destroy(_linkTarget);
  }
}

static float LargestSize(const Label& label) {
  constexpr float largest = 10'000;  // more than any screen shows; far beyond it a font can't get smaller by one
  return std::min(label.MaxFontSize > 0 ? label.MaxFontSize : label.FontSize, largest);
}

const Label::Measured& Label::Measure() const {
  const float size = LargestSize(*this);
  const float width = GetRect().Size().X;
  const bool isSame = _measured.FontSize == size && _measured.Text == Text;
  const float before = std::exchange(_measured.Width, width);
  if (isSame && (width == before || std::min(width, before) >= _measured.Size.X)) return _measured;
  RichText text(Text);
  Vector2 whole = text.Size(size);
  _measured = {Text, size, whole, width, whole.X > width ? text.Size(size, width).Y : whole.Y, _measured.Version + 1};
  return _measured;
}

std::string Label::PlainText() const { return RichText(Text).Plain(); }
Vector2 Label::PreferredSize() const { return Measure().Size; }

LayoutSize Label::SizeAlong(int32_t axis) const { return {0, axis == 0 ? Measure().Size.X : Measure().Height, 0}; }

std::vector<std::pair<size_t, Rect>> Label::Places(const RichText& text) const {
  const Rect box = GetRect().Local();
  const float rounding = 0.01f;
  auto fits = [&](Vector2 size) { return size.X <= box.Width + rounding && size.Y <= box.Height + rounding; };
  float size = LargestSize(*this);
  while (MaxFontSize > 0 && size > std::max(MinFontSize, 1.0f) && !fits(text.Size(size, box.Width))) size -= 1;
  const Vector2 align = AlignmentShare(Alignment);
  float y = box.Y + box.Height - (box.Height - text.Size(size, box.Width).Y) * align.Y;
  std::vector<std::pair<size_t, Rect>> places;
  for (const RichText::Line& line : text.Lines(size, box.Width)) {
    float x = box.X + (box.Width - line.Width) * align.X;
    y -= line.Height;
    for (size_t i = line.First; i < line.End; ++i) {
      float width = text.Letters[i].Width(size);
      places.push_back({i, {x, y, width, line.Height}});
      x += width;
    }
  }
  return places;
}

void Label::BuildMesh(VertexList& mesh) {
  RichText text(Text);
  std::array<Engine::Color, 4> colors;
  std::ranges::transform(CornerColors, colors.begin(), [this](const Engine::Color& corner) { return Color * corner; });
  for (const auto& [letter, at] : Places(text)) {
    if (text.Letters[letter].Code != ' ' && at.Width > 0) AddQuad(mesh, at, _wholeTexture, colors);
  }
}

int32_t Label::LinkAt(Vector2 screen) const {
  std::optional<Vector2> point = GetRect().FromScreen(screen);
  RichText text(Text);
  if (!point || text.Links.empty()) return -1;
  for (const auto& [letter, at] : Places(text)) {
    if (text.Letters[letter].Link >= 0 && at.Contains(*point)) return text.Letters[letter].Link;
  }
  return -1;
}

std::string Label::LinkId(int32_t index) const {
  const RichText text(Text);
  return index >= 0 && size_t(index) < text.Links.size() ? text.Links[size_t(index)] : "";
}

Ref<Material> Label::OwnFontMaterial() {
  if (_ownFontMaterial && SharedFontMaterial == _ownFontMaterial) return _ownFontMaterial;
  Ref<Engine::Material> original = SharedFontMaterial ? SharedFontMaterial : Font ? Font->Material : nullptr;
  _ownFontMaterial = original ? CopyAsset(original) : CreateAsset<Engine::Material>();
  return SharedFontMaterial = _ownFontMaterial;
}

Ref<Texture> Label::MainTexture() const {
  Ref<Engine::Material> material = SharedFontMaterial ? SharedFontMaterial : Font ? Font->Material : nullptr;
  Ref<Engine::Texture> texture = material ? material->Get<Ref<Engine::Texture>>("_MainTex") : nullptr;
  return texture ? texture : Graphic::MainTexture();
}

}  // namespace Engine
