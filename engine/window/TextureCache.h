#pragma once

#include <SDL.h>

#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "engine/render/Texture.h"

struct FT_FaceRec_;
struct FT_LibraryRec_;

namespace Engine {

struct EndSdl {
  void operator()(SDL_Window* window) const { SDL_DestroyWindow(window); }
  void operator()(SDL_Renderer* renderer) const { SDL_DestroyRenderer(renderer); }
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
  void operator()(SDL_Texture* texture) const {
    ForgetPixels(texture);
    SDL_DestroyTexture(texture);
  }
  // Frees the pixels that SmoothRenderer has read and stored with the texture.
  static void ForgetPixels(SDL_Texture* texture) {
    SDL_FreeSurface(static_cast<SDL_Surface*>(SDL_GetTextureUserData(texture)));
    SDL_SetTextureUserData(texture, nullptr);
  }
};
template <class T>
using Sdl = std::unique_ptr<T, EndSdl>;

// Provides what the painters draw: the game's pictures, decoded when first visible, and characters on sheets.
class TextureCache {
 public:
  struct Letter {
    SDL_Texture* Sheet = nullptr;  // null for an invisible character
    Rect Part;                     // position on the sheet, 0..1 from the top
    float Left = 0, Top = 0;       // offset of its picture from the pen position, in pixels; Top counts upwards
    float Width = 0, Height = 0;
  };

  struct Font;

  explicit TextureCache(SDL_Renderer* renderer);
  ~TextureCache();
  TextureCache(const TextureCache&) = delete;
  void BeginFrame();  // may free textures that were returned before the previous frame
  // Returns null for a plain area. `scale`: screen pixels per pixel of the picture; a vector drawing is rendered at
  // that size. `isShape`: a white silhouette, which is drawn over the picture in a colour.
  SDL_Texture* PictureOf(const Texture& texture, float scale = 1, bool isShape = false);
  Color WhiteIn(const Texture& table);  // the colour to which a colour table maps white: its lower right corner
  const Letter& LetterOf(char32_t code, uint8_t style, int32_t size, int32_t outline = 0);  // outline: in 1/64 pixel

 private:
  struct DecodedTexture {
    Sdl<SDL_Texture> Texture;
    int64_t LastFrame = 0;  // number of the last frame that showed it
  };
  struct Picture {
    Ref<Texture> Of;
    uint64_t Hash = 0;  // hash of the decoded bytes, which a download may replace
    std::map<std::pair<int32_t, bool>, DecodedTexture> Decoded;  // key: width, and whether it is only the silhouette
    std::optional<Color> White;
  };
  using LetterKey = std::tuple<char32_t, uint8_t, int32_t, int32_t>;

  void DropUnseen();
  Picture& FindOrAdd(const Texture& texture);
  Sdl<SDL_Texture> Decode(const Texture& texture, int32_t width, bool isShape) const;
  Sdl<SDL_Texture> MakeCheckerboard() const;
  FT_FaceRec_* FaceWith(char32_t code);
  Letter Draw(char32_t code, uint8_t style, int32_t size, int32_t outline);
  void FindRoom(int32_t width, int32_t height);

  SDL_Renderer* _renderer;
  std::map<const Texture*, Picture> _pictures;
  int64_t _frame = 0;  // counts the calls of BeginFrame
  FT_LibraryRec_* _library = nullptr;
  std::vector<std::pair<FT_FaceRec_*, const Font*>> _faces;
  std::vector<Sdl<SDL_Texture>> _sheets;
  // Textures that the last frame may have used. They are freed later, since a new texture at the same address would be
  // mistaken for the old one.
  std::vector<Sdl<SDL_Texture>> _oldTextures;
  SDL_Rect _room{};  // the position of the next character on the last sheet; the height is that of its row
  std::map<LetterKey, Letter> _letters;
};

}  // namespace Engine
