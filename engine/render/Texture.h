#pragma once

#include <map>
#include <string>

#include "engine/assets/DataAsset.h"
#include "engine/core/Callback.h"
#include "engine/core/Math.h"

namespace Engine {

struct Sprite;
// What a picture is to the game: its size and format. A renderer uses the rest.
struct Texture : DataAsset {
  int32_t Width = 1, Height = 1, MipCount = 1;
  std::string Format = "RGBA32";
  bool IsReadable = true, IsLinear = false;
  bool IsDrawn = false;             // lines and areas (SVG), sharp at any size
  Bytes Pixels;                     // as the file has them
  bool Decode(const Bytes& image);  // PNG, JPEG, SVG: takes its size; false when it is none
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
  Vector4 Border;                      // left, lower, right, upper: pixels that a sliced image doesn't stretch
  Engine::Rect PartOfTexture() const;  // 0..1
  static Ref<Sprite> Of(Ref<Engine::Texture> texture);  // the whole picture, with its name
  DESCRIBED(Sprite)
};

struct Atlas : DataAsset {
  std::map<std::string, Ref<Sprite>> Sprites;
  Ref<Sprite> Find(const std::string& name) const;
  static Event<const std::string&, Callback<void(Ref<Atlas>)>>& Requested();  // never raised here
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
