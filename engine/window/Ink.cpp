#include "engine/window/Ink.h"

#include <SDL_image.h>
#include <ft2build.h>

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/ui/RichText.h"
#include FT_FREETYPE_H
#include FT_SYNTHESIS_H

namespace Engine {

// Letters half as wide as high, as labels measure them. The second has all scripts, the third what lies beyond them.
static constexpr const char* _fonts[] = {"/usr/share/fonts/truetype/inconsolata/Inconsolata.otf",
                                         "/usr/share/fonts/opentype/unifont/unifont.otf",
                                         "/usr/share/fonts/opentype/unifont/unifont_upper.otf"};
static constexpr int32_t _sheetSize = 1024;
static constexpr size_t _mostSheets = 8;

Ink::Ink(SDL_Renderer* renderer) : _renderer(renderer) {
  if (FT_Init_FreeType(&_library) != 0) _library = nullptr;
  for (const char* font : _fonts) {
    FT_Face face = nullptr;
    if (_library && FT_New_Face(_library, font, 0, &face) == 0) {
      _faces.push_back(face);
    } else {
      Log::Warning(std::string("There is no font ") + font + ".");
    }
  }
}

Ink::~Ink() {
  if (_library) FT_Done_FreeType(_library);  // and its faces
}

void Ink::BeginLook() {
  _ending.clear();
  if (_sheets.size() > _mostSheets) {
    _ending = std::exchange(_sheets, {});
    _letters.clear();
  }
  for (auto& [texture, picture] : _pictures) {
    if (!picture.Of) _ending.push_back(std::move(picture.Decoded));
  }
  std::erase_if(_pictures, [](const auto& known) { return !known.second.Of; });
}

// ---- Pictures

// Enough of the bytes to tell whether they are others than before.
static uint64_t MarkOf(const Bytes& bytes) {
  uint64_t mark = bytes.size() ^ reinterpret_cast<uintptr_t>(bytes.data());
  const size_t step = bytes.size() / 64 + 1;
  for (size_t i = 0; i < bytes.size(); i += step) mark = (mark ^ bytes[i]) * 0x100000001B3;
  return mark;
}

SDL_Texture* Ink::PictureOf(const Texture& texture) {
  if (texture.Pixels.empty()) return nullptr;
  Picture& known = _pictures[&texture];
  const uint64_t mark = MarkOf(texture.Pixels);
  if (known.Of.Get() != &texture || known.Mark != mark) {
    known = {const_cast<Texture&>(texture), mark, Decode(texture)};
  }
  return known.Decoded.get();
}

// A JPEG without its end would be decoded without a word, its rest grey.
static bool IsCutOff(const Bytes& picture) {
  static constexpr uint8_t end[] = {0xFF, 0xD9};
  return picture[0] == 0xFF && std::ranges::find_end(picture, end).empty();
}

Sdl<SDL_Texture> Ink::Decode(const Texture& texture) const {
  constexpr int32_t largest = 8192;
  const char* problem = "is too large";
  if (std::max(texture.Width, texture.Height) <= largest) {
    const Bytes& file = texture.Pixels;
    Sdl<SDL_Surface> image;
    if (!IsCutOff(file)) image.reset(IMG_Load_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1));
    Sdl<SDL_Texture> decoded(image ? SDL_CreateTextureFromSurface(_renderer, image.get()) : nullptr);
    if (decoded) {
      SDL_SetTextureScaleMode(decoded.get(), SDL_ScaleModeLinear);
      SDL_SetTextureBlendMode(decoded.get(), SDL_BLENDMODE_BLEND);
      return decoded;
    }
    problem = "can't be decoded";
  }
  Log::Warning("The picture " + (texture.Path.empty() ? texture.Name : texture.Path) + " " + problem + ".");
  return Chequers();
}

Sdl<SDL_Texture> Ink::Chequers() const {
  constexpr int32_t fields = 8;
  std::array<uint32_t, fields * fields> pixels;
  for (size_t i = 0; i < pixels.size(); ++i) pixels[i] = (i + i / fields) % 2 == 0 ? 0xFFFF00FF : 0xFF000000;
  Sdl<SDL_Texture> made(
      SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, fields, fields));
  SDL_UpdateTexture(made.get(), nullptr, pixels.data(), fields * 4);
  return made;
}

// ---- Letters

const Ink::Letter& Ink::LetterOf(char32_t code, uint8_t style, int32_t size) {
  auto [known, isNew] = _letters.try_emplace({code, style, size});
  if (isNew) known->second = Draw(code, style, size);
  return known->second;
}

FT_Face Ink::FaceWith(char32_t code) {
  auto has = [code](FT_Face face) { return FT_Get_Char_Index(face, code) != 0; };
  auto found = std::ranges::find_if(_faces, has);
  return found != _faces.end() ? *found : _faces.empty() ? nullptr : _faces.front();
}

Ink::Letter Ink::Draw(char32_t code, uint8_t style, int32_t size) {
  FT_Face face = FaceWith(code);
  if (!face || FT_Set_Pixel_Sizes(face, 0, FT_UInt(size)) != 0 || FT_Load_Char(face, code, FT_LOAD_DEFAULT) != 0) {
    return {};
  }
  FT_GlyphSlot slot = face->glyph;
  if (style & RichText::Bold) FT_GlyphSlot_Embolden(slot);
  if (style & RichText::Slanted) FT_GlyphSlot_Oblique(slot);
  if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0) return {};
  const FT_Bitmap& drawn = slot->bitmap;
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
  _room.x += width + 1;
  constexpr auto whole = float(_sheetSize);
  return {_sheets.back().get(),
          {float(at.x) / whole, float(at.y) / whole, float(width) / whole, float(height) / whole},
          float(slot->bitmap_left),
          float(slot->bitmap_top),
          float(width),
          float(height)};
}

void Ink::FindRoom(int32_t width, int32_t height) {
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
