#pragma once

#include <SDL_image.h>
#include <stdlib.h>

#include <memory>
#include <stdexcept>

#include "engine/device/Bridge.h"
#include "tests/support/TestFolder.h"

// Pictures of a test's own screen, and their colours.
namespace Seen {

constexpr uint32_t Background = 0x202028;

class Screen {
 public:
  explicit Screen(const std::string& path) : _image(IMG_Load(path.c_str()), SDL_FreeSurface) {
    if (!_image) throw std::runtime_error("There is no picture " + path);
  }
  int32_t Width() const { return _image->w; }
  int32_t Height() const { return _image->h; }
  uint32_t At(int32_t x, int32_t y) const {  // 0xRRGGBB; from the lower left
    const auto* pixel = static_cast<const uint8_t*>(_image->pixels) + (_image->h - 1 - y) * _image->pitch + x * 3;
    return uint32_t(pixel[0]) << 16 | uint32_t(pixel[1]) << 8 | pixel[2];
  }

 private:
  std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> _image;
};

// While this exists, an application that is started saves its screenshots in a folder of the test.
struct Pictures {
  TestFolder Folder;

  Pictures() { setenv("PICTURES", Folder.Path.c_str(), 1); }
  ~Pictures() { unsetenv("PICTURES"); }
  Screen Look(int32_t scale = 1) const {
    const std::string path = Folder.Path + "/now.png";
    Engine::Bridge::Call("Screen.Save", {path, scale});
    return Screen(path);
  }
};

}  // namespace Seen
