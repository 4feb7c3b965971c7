#include "engine/render/Texture.h"

#include <charconv>

#include "engine/assets/Store.h"
#include "engine/core/Frame.h"
#include "engine/files/Files.h"
#include "engine/render/Material.h"

namespace Engine {

DESCRIBE(Texture, DataAsset, Width, Height, MipCount, Format, IsReadable, IsLinear);
DESCRIBE(Sprite, DataAsset, Texture, AlphaTexture, Rect, Pivot, PixelsPerUnit, Border);
DESCRIBE(Atlas, DataAsset, Sprites);
DESCRIBE(Font, DataAsset, Material);

static const AssetMaker _pictures({".png", ".jpg", ".jpeg", ".svg"},
                                  [](const Bytes& data, const std::string&) -> Owned<DataAsset> {
                                    auto texture = MakeOwned<Texture>();
                                    if (!texture->Decode(data)) return nullptr;
                                    return texture;
                                  });
static const AssetMaker _fonts({".ttf", ".otf"},
                               [](const Bytes&, const std::string&) -> Owned<DataAsset> { return MakeOwned<Font>(); });

static int32_t BigEndian(const Bytes& data, size_t at, int count) {
  int32_t number = 0;
  for (int i = 0; i < count; ++i) number = number << 8 | data[at + size_t(i)];
  return number;
}

// Returns the number in an attribute such as `width="128"` of the first tag.
static int32_t SvgNumber(std::string_view tag, std::string_view name) {
  const size_t at = tag.find(name);
  int32_t number = 0;
  if (at != std::string_view::npos) std::from_chars(tag.data() + at + name.size(), tag.data() + tag.size(), number);
  return number;
}

bool Texture::Decode(const Bytes& image) {
  static constexpr uint8_t png[] = {0x89, 'P', 'N', 'G', '\r', '\n', 0x1A, '\n'};
  const std::string_view text(reinterpret_cast<const char*>(image.data()), image.size());
  int32_t width = 0;
  int32_t height = 0;
  IsSvg = text.starts_with("<svg");
  if (IsSvg) {
    const std::string_view tag = text.substr(0, text.find('>'));
    width = SvgNumber(tag, " width=\"");
    height = SvgNumber(tag, " height=\"");
  } else if (image.size() >= 24 && std::equal(std::begin(png), std::end(png), image.begin())) {
    width = BigEndian(image, 16, 4);
    height = BigEndian(image, 20, 4);
  } else if (image.size() > 4 && image[0] == 0xFF && image[1] == 0xD8) {
    for (size_t at = 2; at + 9 < image.size() && image[at] == 0xFF;) {
      // The frame header contains the size; three markers in this range aren't frame headers.
      uint8_t kind = image[at + 1];
      if (kind >= 0xC0 && kind <= 0xCF && kind != 0xC4 && kind != 0xC8 && kind != 0xCC) {
        height = BigEndian(image, at + 5, 2);
        width = BigEndian(image, at + 7, 2);
        break;
      }
      at += 2 + size_t(BigEndian(image, at + 2, 2));
    }
  }
  if (width <= 0 || height <= 0) return false;
  Width = width;
  Height = height;
  Pixels = image;
  return true;
}

Texture& Texture::White() {
  static Ref<Texture> white;
  if (!white) white = CreateAsset<Texture>();
  return *white;
}

Object* Texture::Part(std::string_view name, const std::type_index& wanted) {
  if (!name.empty() || wanted != typeid(Sprite)) return nullptr;
  if (!_whole) _whole = Sprite::Of(this);
  return _whole.Get();
}

Ref<Sprite> Sprite::Of(Ref<Engine::Texture> texture) {
  Ref<Sprite> sprite = CreateAsset<Sprite>();
  if (!texture) return sprite;
  sprite->Name = texture->Name;
  sprite->Path = texture->Path;
  sprite->Texture = texture;
  sprite->Rect = {0, 0, float(texture->Width), float(texture->Height)};
  return sprite;
}

Rect Sprite::PartOfTexture() const {
  if (!Texture) return {0, 0, 1, 1};
  const auto width = float(std::max(Texture->Width, 1));
  const auto height = float(std::max(Texture->Height, 1));
  return {Rect.X / width, Rect.Y / height, Rect.Width / width, Rect.Height / height};
}

Ref<Sprite> Atlas::Find(const std::string& name) const {
  auto found = Sprites.find(name);
  return found == Sprites.end() ? nullptr : found->second;
}

Object* Atlas::Part(std::string_view name, const std::type_index&) { return Find(std::string(name)).Get(); }

static Event<const std::string&, Callback<void(Ref<Atlas>)>> _atlasRequested;
static const ApplicationPart _part(ApplicationPart::Phase::Scenes, nullptr, [] { _atlasRequested.Clear(); });
Event<const std::string&, Callback<void(Ref<Atlas>)>>& Atlas::Requested() { return _atlasRequested; }

Ref<Font> Font::FromFile(const std::string& path) {
  if (!Files::Exists(path)) return {};
  Ref<Font> font = CreateAsset<Font>();
  font->Path = path;
  font->Name = path.substr(path.rfind('/') + 1);
  return font;
}

}  // namespace Engine
