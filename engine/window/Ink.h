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
  // Those that somebody has read and left with it.
  static void ForgetPixels(SDL_Texture* texture) {
    SDL_FreeSurface(static_cast<SDL_Surface*>(SDL_GetTextureUserData(texture)));
    SDL_SetTextureUserData(texture, nullptr);
  }
};
template <class T>
using Sdl = std::unique_ptr<T, EndSdl>;

// What a renderer paints with: the game's pictures, decoded when they are seen, and letters on sheets.
class Ink {
 public:
  struct Letter {
    SDL_Texture* Sheet = nullptr;  // none: there is nothing to see
    Rect Part;                     // of the sheet, 0..1, downwards
    float Left = 0, Top = 0;       // of its picture, from where it stands on the line: pixels, upwards
    float Width = 0, Height = 0;
  };

  struct Font;

  explicit Ink(SDL_Renderer* renderer);
  ~Ink();
  Ink(const Ink&) = delete;
  void BeginLook();  // what was given out before the last look may end now
  // None: a plain area. `scale`: pixels on the screen for each of its own; a drawing is made for that size. `isShape`:
  // all white where there is something, to lie over the picture in a colour.
  SDL_Texture* PictureOf(const Texture& texture, float scale = 1, bool isShape = false);
  Color WhiteIn(const Texture& table);  // what a table of colours makes of white: its lower right corner
  const Letter& LetterOf(char32_t code, uint8_t style, int32_t size, int32_t outline = 0);  // 64ths of a pixel

 private:
  struct Print {
    Sdl<SDL_Texture> Texture;
    int64_t LastLook = 0;  // that has seen it
  };
  struct Picture {
    Ref<Texture> Of;
    uint64_t Mark = 0;                                  // of the bytes that were decoded: a download may replace them
    std::map<std::pair<int32_t, bool>, Print> Decoded;  // by width; whether only its shape
    std::optional<Color> White;
  };
  using LetterKey = std::tuple<char32_t, uint8_t, int32_t, int32_t>;

  void DropUnseen();
  Picture& Know(const Texture& texture);
  Sdl<SDL_Texture> Decode(const Texture& texture, int32_t width, bool isShape) const;
  Sdl<SDL_Texture> Chequers() const;
  FT_FaceRec_* FaceWith(char32_t code);
  Letter Draw(char32_t code, uint8_t style, int32_t size, int32_t outline);
  void FindRoom(int32_t width, int32_t height);

  SDL_Renderer* _renderer;
  std::map<const Texture*, Picture> _pictures;
  int64_t _look = 0;  // its number
  FT_LibraryRec_* _library = nullptr;
  std::vector<std::pair<FT_FaceRec_*, const Font*>> _faces;
  std::vector<Sdl<SDL_Texture>> _sheets;
  // The last look's points lie on these: a new texture in the memory of one of them would look like the old one.
  std::vector<Sdl<SDL_Texture>> _ending;
  SDL_Rect _room{};  // on the last sheet: where the next letter goes; its height is the row's
  std::map<LetterKey, Letter> _letters;
};

}  // namespace Engine
