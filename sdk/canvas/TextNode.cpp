#include "engine/ui/Graphic.h"
#include "sdk/assets/AssetsPackage.h"
#include "sdk/canvas/CanvasNode.h"
#include "sdk/canvas/SoftShadow.h"
#include "sdk/canvas/SpriteSwapStorage.h"

namespace Kestrix::Canvas {

// The appearance of a text, with decimal numbers as texts.
struct FontCommon {
  std::vector<std::string> size{"12", "50"};  // minimum and maximum; the largest size that fits is used
  std::string color = "black", shadowColor = "black", fontName;
  std::vector<std::string> shadowOffset{"0.0", "0.0"};
  std::string shadowDilate = "0", shadowSoftness = "0";
  bool shadowEnabled = false, bold = false, italic = false;
  RECORD(FontCommon)
};
DESCRIBE(FontCommon, void, size, color, shadowColor, fontName, shadowOffset, shadowDilate, shadowSoftness,
         shadowEnabled, bold, italic);

class TextNode : public CanvasNode {
 public:
  Engine::SceneObject& Render(Engine::SceneObject& parent, const SchemaRef& schema) const override;
  RECORD(TextNode)

 private:
  void Write(Engine::Label& label) const;
  void AddShadow(Engine::SceneObject& object) const;

  std::string message;
  FontCommon font;
  std::vector<std::string> textAreaSize;
};
DESCRIBE(TextNode, CanvasNode, message, font, textAreaSize);
static const CanvasNode::Kind<TextNode> _text("text");

// Labels accept only double quotes around tag values. Apostrophes in the text between the tags are kept.
static std::string WithDoubleQuotes(std::string text) {
  for (size_t tag = text.find('<'); tag != std::string::npos; tag = text.find('<', tag)) {
    const size_t end = text.find('>', tag);
    if (end == std::string::npos) break;
    for (; tag < end; ++tag) {
      if (text[tag] == '\'') text[tag] = '"';
    }
  }
  return text;
}

Engine::SceneObject& TextNode::Render(Engine::SceneObject& parent, const SchemaRef&) const {
  auto& object = Engine::SceneObject::Create("Text", parent);
  Write(object.Add<Engine::Label>());
  if (font.shadowEnabled) AddShadow(object);
  Place(object, textAreaSize.empty() ? std::nullopt : std::optional(SizeIn(textAreaSize)));
  return object;
}

void TextNode::Write(Engine::Label& label) const {
  const FontData& otherwise = KestrixServiceFactory::GetService<FontData>();
  label.Text = WithDoubleQuotes(message);
  if (!font.fontName.empty()) label.Font = Assets::AssetsPackage::AssetsApi->GetFont(font.fontName);
  if (!label.Font) label.Font = otherwise.DefaultFont;
  label.Sprites = otherwise.Sprites;
  if (const float largest = NumberAt<float>(font.size, 1); largest > 0) {
    label.FontSize = largest;
    label.MinFontSize = std::max(NumberAt<float>(font.size, 0), 1.0f);
  }
  label.Color = Engine::ParseColor(font.color).value_or(label.Color);
  label.Alignment = "MiddleCenter";
  label.Style = std::string(font.bold ? "Bold" : "") + (font.italic ? "Italic" : "");
}

void TextNode::AddShadow(Engine::SceneObject& object) const {
  // All values are relative to the margin around a character in a font, which is a tenth of its size.
  const float margin = NumberAt<float>(font.size, 1) / 10;
  auto& shadow = object.Add<SoftShadow>();
  shadow.Color = Engine::ParseColor(font.shadowColor).value_or(Engine::Color{0, 0, 0});
  shadow.Distance =
      Engine::Vector2{NumberAt<float>(font.shadowOffset, 0), NumberAt<float>(font.shadowOffset, 1)} * margin;
  shadow.Width = NumberAt<float>({font.shadowDilate}, 0) * margin;
  shadow.Softness = NumberAt<float>({font.shadowSoftness}, 0) * margin;
}

}  // namespace Kestrix::Canvas
