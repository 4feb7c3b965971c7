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
DESCRIBE(Label, Graphic, Text, Font, FontSize, MinFontSize, Alignment, Style, Overflow, GradientPreset, CornerColors,
         SizesOwnContainer, SharedFontMaterial, Sprites);

// ---- Meshes

static constexpr size_t _triangles[] = {0, 1, 2, 2, 3, 0};  // the corners of a quad's two triangles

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
  mesh.Quads.insert(mesh.Quads.begin(), shadow.begin(), shadow.end());  // added first, so it is drawn below
}

// ---- Pictures

static constexpr float _pixelsPerUnit = 100;  // of the interface; each sprite has its own value

const Sprite* Image::Shown() const { return OverrideSprite ? OverrideSprite.Get() : Sprite.Get(); }

Ref<Texture> Image::MainTexture() const {
  const Engine::Sprite* shown = Shown();
  return shown && shown->Texture ? shown->Texture : Graphic::MainTexture();
}

Vector2 Image::NativeSize() const {
  const Engine::Sprite* shown = Shown();
  if (!shown || shown->PixelsPerUnit <= 0) return {};
  return Vector2{shown->Rect.Width, shown->Rect.Height} * (_pixelsPerUnit / shown->PixelsPerUnit);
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

// The positions along one axis that divide a sliced picture.
using Slices = std::array<float, 4>;
static Slices Slice(float start, float size, float lower, float upper) {
  return {start, start + lower, start + size - upper, start + size};
}
static Rect Between(const Slices& x, size_t column, const Slices& y, size_t row) {
  return {x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
}

// Adds the nine parts: corners keep their size, edges are stretched along one axis, the middle along both.
static void AddSlices(VertexList& mesh, const Rect& at, const Sprite& sprite, const Color& color) {
  const Vector4& border = sprite.Border;
  const Rect part = sprite.PartOfTexture();
  auto scale = [&](float size, float borders) {  // borders that don't fit shrink
    return std::min(_pixelsPerUnit / std::max(sprite.PixelsPerUnit, 1e-3f), size / std::max(borders, 1e-3f));
  };
  const Vector2 unit{scale(at.Width, border.X + border.Z), scale(at.Height, border.Y + border.W)};
  const Vector2 texel{part.Width / std::max(sprite.Rect.Width, 1.0f), part.Height / std::max(sprite.Rect.Height, 1.0f)};
  const Slices x = Slice(at.X, at.Width, border.X * unit.X, border.Z * unit.X);
  const Slices y = Slice(at.Y, at.Height, border.Y * unit.Y, border.W * unit.Y);
  const Slices u = Slice(part.X, part.Width, border.X * texel.X, border.Z * texel.X);
  const Slices v = Slice(part.Y, part.Height, border.Y * texel.Y, border.W * texel.Y);
  for (size_t row = 0; row < 3; ++row) {
    for (size_t column = 0; column < 3; ++column) {
      const Rect place = Between(x, column, y, row);
      if (place.Width <= 0 || place.Height <= 0) continue;
      AddQuad(mesh, place, Between(u, column, v, row), {color, color, color, color});
    }
  }
}

void Image::BuildMesh(VertexList& mesh) {
  Rect at = GetRect().Local();
  const Engine::Sprite* shown = Shown();
  if (Vector2 native = NativeSize(); KeepsAspect && native.X > 0 && native.Y > 0) {
    float scale = std::min(at.Width / native.X, at.Height / native.Y);
    Vector2 pivot = GetRect().Pivot;
    at = {-native.X * scale * pivot.X, -native.Y * scale * pivot.Y, native.X * scale, native.Y * scale};
  }
  Rect texture = shown ? shown->PartOfTexture() : _wholeTexture;
  if (Kind == "Sliced" && shown && shown->Border != Vector4()) return AddSlices(mesh, at, *shown, Color);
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

// Added beside a label only while its text has links: a label without links must leave clicks to its button.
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
  _linkTarget = Owner().Find<LinkTarget>();  // a copied label already has one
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
  return std::min(label.FontSize, largest);
}

const Label::Measured& Label::Measure() const {
  const float size = LargestSize(*this);
  const float width = GetRect().Size().X;
  const bool isSame = _measured.FontSize == size && _measured.Text == Text;
  const float before = std::exchange(_measured.Width, width);
  if (isSame && (width == before || std::min(width, before) >= _measured.Size.X)) return _measured;
  RichText text(Text);
  Vector2 whole = text.Size(size);
  const bool breaksWords = Overflow == RichText::BreakWords;
  const float height = whole.X > width ? text.Size(size, width, breaksWords).Y : whole.Y;
  _measured = {Text, size, whole, width, height, _measured.Version + 1};
  return _measured;
}

std::string Label::PlainText() const { return RichText(Text).Plain(); }
Vector2 Label::PreferredSize() const { return Measure().Size; }

LayoutSize Label::SizeAlong(int32_t axis) const { return {0, axis == 0 ? Measure().Size.X : Measure().Height, 0}; }

std::vector<std::pair<size_t, Rect>> Label::Places(const RichText& text) const {
  const Rect box = GetRect().Local();
  const float rounding = 0.01f;
  auto fits = [&](Vector2 size) { return size.X <= box.Width + rounding && size.Y <= box.Height + rounding; };
  bool breaksWords = Overflow == RichText::BreakWords;
  const bool mustFit = MinFontSize > 0;
  // Translations may need more room than the box was designed for. A size up to a fifth below MinFontSize, and then
  // broken words, are better than a text that covers its neighbour. Words aren't broken in a text with digits, since
  // half a price reads as another price. The line gap below the last line may exceed the box.
  const float smallest = std::max(MinFontSize * 0.8f, 1.0f);
  float size = LargestSize(*this);
  const auto runsOver = [&] {
    const Vector2 needed = text.Size(size, box.Width, breaksWords);
    return !fits({needed.X, needed.Y - (size > MinFontSize ? 0 : size / 5)});
  };
  while (mustFit && size > smallest && runsOver()) size -= 1;
  const auto isDigit = [](const RichText::Letter& letter) { return letter.Code >= '0' && letter.Code <= '9'; };
  breaksWords |= mustFit && size <= smallest && runsOver() && std::ranges::none_of(text.Letters, isDigit);
  const Vector2 align = AlignmentShare(Alignment);
  float y = box.Y + box.Height - (box.Height - text.Size(size, box.Width, breaksWords).Y) * align.Y;
  std::vector<std::pair<size_t, Rect>> places;
  for (const RichText::Line& line : text.Lines(size, box.Width, breaksWords)) {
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

// Codes from here on stand for pictures: this number plus the index in the atlas.
static constexpr char32_t _firstPicture = 0x110000;

Ref<Sprite> Label::PictureOf(char32_t letter) const {
  if (letter < _firstPicture || !Sprites || letter - _firstPicture >= Sprites->Sprites.size()) return {};
  return std::next(Sprites->Sprites.begin(), letter - _firstPicture)->second;
}

std::optional<char32_t> Label::LetterOf(const std::string& picture) const {
  if (!Sprites) return {};
  auto known = Sprites->Sprites.find(picture);
  if (known == Sprites->Sprites.end()) return {};
  return _firstPicture + char32_t(std::distance(Sprites->Sprites.begin(), known));
}

void Label::BuildMesh(VertexList& mesh) {
  const RichText text(Text);
  auto has = [this](const char* style) { return Style.find(style) != std::string::npos; };
  const int whole = (has("Bold") ? RichText::Bold : 0) | (has("Italic") ? RichText::Slanted : 0);
  for (auto& [i, at] : Places(text)) {
    const RichText::Letter& letter = text.Letters[i];
    if (letter.Code == ' ' || at.Width <= 0) continue;
    char32_t code = letter.Code;
    if (letter.Picture >= 0) code = LetterOf(text.Pictures[size_t(letter.Picture)]).value_or(code);
    const Ref<Engine::Sprite> picture = PictureOf(code);
    if (picture) at = {at.X, at.Y + (at.Height - at.Width) / 2, at.Width, at.Width};
    Engine::Color color = letter.Color.value_or(Color);
    if (letter.Color) color.A *= Color.A;
    std::array<Engine::Color, 4> corners;
    std::ranges::transform(CornerColors, corners.begin(), [&](const Engine::Color& corner) { return color * corner; });
    AddQuad(mesh, at, picture ? picture->PartOfTexture() : _wholeTexture, corners);
    for (Vertex& vertex : std::span(mesh.Quads).last(4)) {
      vertex.Letter = code;
      vertex.Style = uint8_t(letter.Style | whole);
    }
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

Ref<Material> Graphic::OwnMaterial() {
  if (!_ownMaterial || Material != _ownMaterial) {
    _ownMaterial = Material ? CopyAsset(Material) : CreateAsset<Engine::Material>();
  }
  return Material = _ownMaterial;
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
