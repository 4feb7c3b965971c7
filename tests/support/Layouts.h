#pragma once

#include <functional>
#include <string>

#include "engine/core/Json.h"
#include "engine/core/Math.h"

// Builds layouts in the format of the publisher's services, and pictures for them:
//   Layout({Element("image", R"("image": "gold.png")", {Element("text", R"("message": "Gold")")})}, …)
inline Engine::Any Element(const std::string& type, const std::string& members, const Engine::ValueList& below = {}) {
  Engine::Any content = Engine::Json::Parse("{" + members + "}");
  if (!below.empty()) content.Set("elements", below);
  return Engine::ValueMap{{"type", type}, {"content", Engine::Json::Write(content)}};
}

// `resources` maps file names to addresses.
inline std::string Layout(const Engine::ValueList& elements, const Engine::ValueMap& resources = {},
                          const std::string& version = "3.1", const std::string& members = "") {
  Engine::ValueList files;
  for (const auto& [key, uri] : resources) files.push_back(Engine::ValueMap{{"resource_key", key}, {"uri", uri}});
  Engine::Any layout = Engine::Json::Parse("{" + members + "}");
  layout.Set("canvas",
             Engine::ValueList{Engine::ValueMap{{"version", version}, {"content", elements}, {"resources", files}}});
  return Engine::Json::Write(layout);
}

// Returns the "anchors" and "pivot" of an element.
inline std::string At(float left, float bottom, float right, float top, Engine::Vector2 pivot = {0.5f, 0.5f}) {
  auto text = [](float number) { return "\"" + Engine::Any(number).ToText() + "\""; };
  return R"("transform": {"anchors": [)" + text(left) + "," + text(bottom) + "," + text(right) + "," + text(top) +
         R"(], "pivot": [)" + text(pivot.X) + "," + text(pivot.Y) + "]}";
}

// Returns a PNG file. `colorAt` gets positions from 0 to 1, starting at the upper left.
inline std::string Picture(int32_t width, int32_t height, const std::function<Engine::Color(float, float)>& colorAt) {
  auto number = [](uint32_t value) {
    return std::string{char(value >> 24), char(value >> 16), char(value >> 8), char(value)};
  };
  auto chunk = [&](const std::string& content) {
    return number(uint32_t(content.size() - 4)) + content + number(Engine::Crc32(content.data(), content.size()));
  };
  std::string packed = "\x78\x01";  // uncompressed rows, each in its own block
  uint32_t a = 1, b = 0;
  for (int32_t y = 0; y < height; ++y) {
    std::string row(1, '\0');
    for (int32_t x = 0; x < width; ++x) {
      const Engine::Color color = colorAt((float(x) + 0.5f) / float(width), (float(y) + 0.5f) / float(height));
      for (float part : {color.R, color.G, color.B, color.A}) row += char(std::lround(part * 255));
    }
    for (const char byte : row) b = (b + (a = (a + uint8_t(byte)) % 65521)) % 65521;
    const auto size = uint16_t(row.size());
    packed += char(y == height - 1);
    for (const int part : {size & 255, size >> 8, ~size & 255, (~size >> 8) & 255}) packed += char(part);
    packed += row;
  }
  return "\x89PNG\r\n\x1A\n" +
         chunk("IHDR" + number(uint32_t(width)) + number(uint32_t(height)) + std::string("\x08\x06\x00\x00\x00", 5)) +
         chunk("IDAT" + packed + number(b << 16 | a)) + chunk("IEND");
}
