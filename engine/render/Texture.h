#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/core/Callback.h"
#include "engine/core/Math.h"

namespace Engine {

// all values; a renderer may use them
struct Texture : DataAsset {
  int32_t Width = 1, Height = 1, MipCount = 1;
  std::string Format = "RGBA32";
  bool IsReadable = true, IsLinear = false;
  Bytes Pixels;
  bool Decode(const Bytes& image);  // PNG, JPEG: takes its size; false when it is none
  static Texture& White();
};
struct Sprite : DataAsset {
  Ref<Engine::Texture> Texture, AlphaTexture;
  Engine::Rect Rect;
  Vector2 Pivot{0.5f, 0.5f};
  float PixelsPerUnit = 100;
  static Ref<Sprite> Of(Ref<Engine::Texture> texture);
};  // whole picture, its name
struct Atlas : DataAsset {
  std::map<std::string, Ref<Sprite>> Sprites;
  Ref<Sprite> Find(const std::string& name) const;
  static Event<const std::string&, Callback<void(Ref<Atlas>)>>& Requested();
};  // never raised here
struct Font : DataAsset {
  Ref<struct Material> Material;
  static Ref<Font> FromFile(const std::string& path);
};

}  // namespace Engine
