#pragma once

#include <map>
#include <string>

#include "engine/assets/DataAsset.h"
#include "engine/core/Callback.h"
#include "engine/core/Math.h"

namespace Engine {

struct Sprite;
// A picture's size and format, which is all that the game reads. A renderer uses the rest.
struct Texture : DataAsset {
  int32_t Width = 1, Height = 1, MipCount = 1;
  std::string Format = "RGBA32";
  bool IsReadable = true, IsLinear = false;
  bool IsSvg = false;               // a vector drawing, sharp at any size
  Bytes Pixels;                     // the file's content
  bool Decode(const Bytes& image);  // reads the size of a PNG, JPEG or SVG; false if it is none of them
  static Texture& White();
  Object* Part(std::string_view name, const std::type_index& wanted) override;  // the whole picture as a sprite

 private:
  Ref<Sprite> _whole;
  DESCRIBED(Texture)
};

struct Sprite : DataAsset {
  Ref<Engine::Texture> Texture, AlphaTexture;
  Engine::Rect Rect;
  Vector2 Pivot{0.5f, 0.5f};
  float PixelsPerUnit = 100;
  Vector4 Border;  // left, lower, right, upper: margins in pixels that a sliced image doesn't stretch
  Engine::Rect PartOfTexture() const;                   // 0..1
  static Ref<Sprite> Of(Ref<Engine::Texture> texture);  // the whole picture, with its name
  DESCRIBED(Sprite)
};

struct Atlas : DataAsset {
  std::map<std::string, Ref<Sprite>> Sprites;
  Ref<Sprite> Find(const std::string& name) const;
  static Event<const std::string&, Callback<void(Ref<Atlas>)>>& Requested();  // the engine itself never raises it
  Object* Part(std::string_view name, const std::type_index& wanted) override;
  DESCRIBED(Atlas)
};

struct Material;
struct Font : DataAsset {
  Ref<Engine::Material> Material;
  static Ref<Font> FromFile(const std::string& path);
  DESCRIBED(Font)
};

}  // namespace Engine
