#include "engine/window/TextureCache.h"

#include <SDL_image.h>
#include <ft2build.h>

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/ui/Letters.h"
#include "engine/ui/RichText.h"
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H
#include FT_SYNTHESIS_H

namespace Engine {

struct TextureCache::Font {
  const char* File;
  char32_t First = 0, Last = 0x10FFFF;  // range of characters for which it is used
};
static constexpr TextureCache::Font _fonts[] = {
    {Letters::Font},  // the font that labels use to measure texts
    {"/usr/share/fonts/truetype/nanum/NanumSquareRoundB.ttf", 0xAC00, 0xD7A3},  // Korean
    {"/usr/share/fonts/truetype/droid/DroidSansFallbackFull.ttf"},              // Chinese and Japanese
    {"/usr/share/fonts/opentype/unifont/unifont.otf"},
    {"/usr/share/fonts/opentype/unifont/unifont_upper.otf"}};
static constexpr int32_t _sheetSize = 1024;
static constexpr size_t _maxSheets = 8;

TextureCache::TextureCache(SDL_Renderer* renderer) : _renderer(renderer) {
  if (FT_Init_FreeType(&_library) != 0) _library = nullptr;
  for (const Font& font : _fonts) {
    FT_Face face = nullptr;
    if (_library && FT_New_Face(_library, font.File, 0, &face) == 0) {
      _faces.emplace_back(face, &font);
    } else {
      Log::Warning(std::string("Font not found: ") + font.File + ".");
    }
  }
}

TextureCache::~TextureCache() {
  if (_library) FT_Done_FreeType(_library);  // and its faces
}

void TextureCache::BeginFrame() {
  _oldTextures.clear();
  if (_sheets.size() > _maxSheets) {
    _oldTextures = std::exchange(_sheets, {});
    _letters.clear();
  }
  for (auto& [texture, picture] : _pictures) {
    if (picture.Of) continue;
    for (auto& [size, decoded] : picture.Decoded) _oldTextures.push_back(std::move(decoded.Texture));
  }
  std::erase_if(_pictures, [](const auto& entry) { return !entry.second.Of; });
  constexpr int64_t second = 60;
  if (_frame % second == 0) DropUnseen();
  ++_frame;
}

// ---- Pictures

static int64_t BytesOf(SDL_Texture* texture) {
  int32_t width = 0;
  int32_t height = 0;
  SDL_QueryTexture(texture, nullptr, nullptr, &width, &height);
  return int64_t(width) * height * (SDL_GetTextureUserData(texture) ? 8 : 4);  // doubled if its pixels are cached
}

// Keeps some of the pictures that aren't visible, since most are needed again. The least recently seen ones are freed
// first.
void TextureCache::DropUnseen() {
  int64_t room = int64_t(std::clamp(Device().MemoryMb / 16, 128, 512)) << 20;
  std::vector<DecodedTexture*> unseen;
  for (auto& [texture, picture] : _pictures) {
    for (auto& [size, decoded] : picture.Decoded) {
      if (decoded.LastFrame == _frame || !decoded.Texture) continue;
      unseen.push_back(&decoded);
      room -= BytesOf(decoded.Texture.get());
    }
  }
  if (room >= 0) return;
  std::ranges::sort(unseen, {}, &DecodedTexture::LastFrame);
  for (size_t i = 0; room < 0; ++i) {
    room += BytesOf(unseen[i]->Texture.get());
    unseen[i]->Texture = nullptr;
  }
}

// Hashes a sample of the bytes, which is enough to detect a replaced file.
static uint64_t HashOf(const Bytes& bytes) {
  uint64_t hash = bytes.size() ^ reinterpret_cast<uintptr_t>(bytes.data());
  const size_t step = bytes.size() / 64 + 1;
  for (size_t i = 0; i < bytes.size(); i += step) hash = (hash ^ bytes[i]) * 0x100000001B3;
  return hash;
}

// Returns the width at which a vector drawing is rendered, rounded up so that a growing picture isn't rendered again in
// each frame.
static int32_t DrawnWidth(const Texture& texture, float scale) {
  constexpr float largest = 2048;
  const float width = std::clamp(float(texture.Width) * scale, 1.0f, largest);
  const float step = width > 512 ? 64 : 8;
  return int32_t(std::ceil((width - 0.01f) / step) * step);
}

TextureCache::Picture& TextureCache::FindOrAdd(const Texture& texture) {
  Picture& picture = _pictures[&texture];
  const uint64_t hash = HashOf(texture.Pixels);
  if (picture.Of.Get() != &texture || picture.Hash != hash) picture = {const_cast<Texture&>(texture), hash, {}, {}};
  return picture;
}

Color TextureCache::WhiteIn(const Texture& table) {
  if (table.Pixels.empty()) return {};
  Picture& picture = FindOrAdd(table);
  if (!picture.White) {
    const Sdl<SDL_Surface> file(IMG_Load_RW(SDL_RWFromConstMem(table.Pixels.data(), int(table.Pixels.size())), 1));
    const Sdl<SDL_Surface> image(file ? SDL_ConvertSurfaceFormat(file.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr);
    picture.White = Color();
    if (image) {
      const auto* corner = static_cast<uint8_t*>(image->pixels) + (image->h - 1) * image->pitch + (image->w - 1) * 4;
      picture.White = Color{float(corner[0]) / 255, float(corner[1]) / 255, float(corner[2]) / 255, 1};
    }
  }
  return *picture.White;
}

SDL_Texture* TextureCache::PictureOf(const Texture& texture, float scale, bool isShape) {
  if (texture.Pixels.empty()) return nullptr;
  Picture& picture = FindOrAdd(texture);
  const int32_t width = texture.IsSvg ? DrawnWidth(texture, scale) : 0;
  DecodedTexture& decoded = picture.Decoded[{width, isShape}];
  if (!decoded.Texture) decoded.Texture = Decode(texture, width, isShape);
  decoded.LastFrame = _frame;
  return decoded.Texture.get();
}

// True for an incomplete JPEG: the decoder reports no error and fills the rest with grey.
static bool IsCutOff(const Bytes& picture) {
  static constexpr uint8_t end[] = {0xFF, 0xD9};
  return picture[0] == 0xFF && std::ranges::find_end(picture, end).empty();
}

static void WhitenShape(SDL_Surface& image) {
  for (int32_t y = 0; y < image.h; ++y) {
    auto* row = reinterpret_cast<uint32_t*>(static_cast<uint8_t*>(image.pixels) + y * image.pitch);
    for (int32_t x = 0; x < image.w; ++x) row[x] |= 0xFFFFFF;
  }
}

Sdl<SDL_Texture> TextureCache::Decode(const Texture& texture, int32_t width, bool isShape) const {
  constexpr int32_t largest = 8192;
  const char* problem = "is too large";
  if (std::max(texture.Width, texture.Height) <= largest) {
    const Bytes& file = texture.Pixels;
    Sdl<SDL_Surface> image;
    SDL_RWops* source = SDL_RWFromConstMem(file.data(), int(file.size()));
    if (width > 0) {
      image.reset(IMG_LoadSizedSVG_RW(source, width, 0));
      SDL_RWclose(source);
    } else if (!IsCutOff(file)) {
      image.reset(IMG_Load_RW(source, 1));
    }
    if (image && isShape) {
      image.reset(SDL_ConvertSurfaceFormat(image.get(), SDL_PIXELFORMAT_ARGB8888, 0));
      WhitenShape(*image);
    }
    Sdl<SDL_Texture> decoded(image ? SDL_CreateTextureFromSurface(_renderer, image.get()) : nullptr);
    if (decoded) {
      SDL_SetTextureScaleMode(decoded.get(), SDL_ScaleModeLinear);
      SDL_SetTextureBlendMode(decoded.get(), SDL_BLENDMODE_BLEND);
      return decoded;
    }
    problem = "can't be decoded";
  }
  Log::Warning("The picture " + (texture.Path.empty() ? texture.Name : texture.Path) + " " + problem + ".");
  return MakeCheckerboard();
}

Sdl<SDL_Texture> TextureCache::MakeCheckerboard() const {
  constexpr int32_t fields = 8;
  std::array<uint32_t, fields * fields> pixels;
  for (size_t i = 0; i < pixels.size(); ++i) pixels[i] = (i + i / fields) % 2 == 0 ? 0xFFFF00FF : 0xFF000000;
  Sdl<SDL_Texture> made(
      SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, fields, fields));
  SDL_UpdateTexture(made.get(), nullptr, pixels.data(), fields * 4);
  return made;
}

// ---- Letters

const TextureCache::Letter& TextureCache::LetterOf(char32_t code, uint8_t style, int32_t size, int32_t outline) {
  auto [known, isNew] = _letters.try_emplace({code, style, size, outline});
  if (isNew) known->second = Draw(code, style, size, outline);
  return known->second;
}

FT_Face TextureCache::FaceWith(char32_t code) {
  for (const auto& [face, font] : _faces) {
    if (code >= font->First && code <= font->Last && FT_Get_Char_Index(face, code) != 0) return face;
  }
  return _faces.empty() ? nullptr : _faces.front().first;
}

// Returns the area covered by a character and its outline together.
static FT_Glyph Widened(FT_GlyphSlot slot, int32_t outline) {
  FT_Glyph glyph = nullptr;
  if (FT_Get_Glyph(slot, &glyph) != 0) return nullptr;
  FT_Stroker stroker = nullptr;
  FT_Stroker_New(slot->library, &stroker);
  FT_Stroker_Set(stroker, outline, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
  FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
  FT_Stroker_Done(stroker);
  if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) return glyph;
  FT_Done_Glyph(glyph);
  return nullptr;
}

TextureCache::Letter TextureCache::Draw(char32_t code, uint8_t style, int32_t size, int32_t outline) {
  FT_Face face = FaceWith(code);
  if (!face || FT_Set_Pixel_Sizes(face, 0, FT_UInt(size)) != 0 || FT_Load_Char(face, code, FT_LOAD_NO_HINTING) != 0) {
    return {};
  }
  FT_GlyphSlot slot = face->glyph;
  if (face != _faces.front().first) FT_GlyphSlot_Embolden(slot);  // makes fallback fonts as heavy as the game's own
  if (style & RichText::Bold) FT_GlyphSlot_Embolden(slot);
  if (style & RichText::Slanted) FT_GlyphSlot_Oblique(slot);
  const std::unique_ptr<FT_GlyphRec_, void (*)(FT_Glyph)> widened(outline > 0 ? Widened(slot, outline) : nullptr,
                                                                  FT_Done_Glyph);
  const auto* wide = reinterpret_cast<FT_BitmapGlyph>(widened.get());
  if (!wide && FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0) return {};
  const FT_Bitmap& drawn = wide ? wide->bitmap : slot->bitmap;
  const auto width = int32_t(drawn.width);
  const auto height = int32_t(drawn.rows);
  if (width == 0 || height == 0 || width >= _sheetSize || height >= _sheetSize) return {};
  FindRoom(width, height);

  std::vector<uint32_t> pixels(size_t(width) * size_t(height));
  for (size_t i = 0; i < pixels.size(); ++i) {
    const uint8_t* row = drawn.buffer + ptrdiff_t(i / size_t(width)) * drawn.pitch;
    pixels[i] = uint32_t(row[i % size_t(width)]) << 24 | 0xFFFFFF;
  }
  const SDL_Rect at{_room.x, _room.y, width, height};
  SDL_UpdateTexture(_sheets.back().get(), &at, pixels.data(), width * 4);
  EndSdl::ForgetPixels(_sheets.back().get());
  _room.x += width + 1;
  constexpr auto whole = float(_sheetSize);
  return {_sheets.back().get(),
          {float(at.x) / whole, float(at.y) / whole, float(width) / whole, float(height) / whole},
          float(wide ? wide->left : slot->bitmap_left),
          float(wide ? wide->top : slot->bitmap_top),
          float(width),
          float(height)};
}

void TextureCache::FindRoom(int32_t width, int32_t height) {
  if (_room.x + width > _sheetSize) _room = {0, _room.y + _room.h + 1, 0, 0};
  if (_sheets.empty() || _room.y + height > _sheetSize) {
    _sheets.emplace_back(
        SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, _sheetSize, _sheetSize));
    SDL_SetTextureBlendMode(_sheets.back().get(), SDL_BLENDMODE_BLEND);
    _room = {};
  }
  _room.h = std::max(_room.h, height);
}

}  // namespace Engine
