#include "engine/ui/RichText.h"

#include <algorithm>
#include <charconv>

#include "engine/core/Text.h"
#include "engine/ui/Letters.h"

namespace Engine {

static constexpr char32_t _picture = 0xFFFC;

// ---- Characters

static bool IsWide(char32_t code) {
  constexpr std::pair<char32_t, char32_t> wide[] = {
      {0x1100, 0x115F}, {0x2E80, 0xA4CF}, {0xAC00, 0xD7A3},   {0xF900, 0xFAFF},   {0xFE30, 0xFE6F},
      {0xFF00, 0xFF60}, {0xFFE0, 0xFFE6}, {0x1F300, 0x1FAFF}, {0x20000, 0x3FFFD}, {_picture, _picture}};
  return code >= wide[0].first &&
         std::ranges::any_of(wide, [code](const auto& range) { return code >= range.first && code <= range.second; });
}

static bool IsFlat(char32_t code) {  // combining marks and control characters
  return code < ' ' || (code >= 0x300 && code < 0x370) || (code >= 0x200B && code <= 0x200F) ||
         (code >= 0xFE00 && code <= 0xFE0F) || code == 0xFEFF;
}

float RichText::Letter::Width(float fontSize) const {
  if (IsFlat(Code)) return 0;
  if (IsWide(Code)) return Size(fontSize);
  const float advance = Letters::Advance(Code);
  return Size(fontSize) * (advance > 0 ? advance : 0.5f);
}

// ---- Tags

namespace {

struct Tag {
  std::string Name, Value;
  bool IsEnd = false;
};

// Reads the tag at the start of `text` and returns its length, or 0 for plain text.
size_t ReadTag(std::u16string_view text, bool isVerbatim, Tag& tag) {
  // The name is checked first: otherwise, in a text full of "<", each one would be read up to the end.
  const size_t split = text.find_first_of(u"<>= ", 1);
  if (split == std::u16string_view::npos || text[split] == u'<') return 0;
  tag.Name = ToLower(FromUtf16(text.substr(1, split - 1)));
  tag.IsEnd = tag.Name.starts_with('/');
  if (tag.IsEnd) tag.Name.erase(0, 1);
  constexpr std::string_view known[] = {
      "align",       "allcaps",     "alpha",       "b",           "br",        "color",     "cspace",
      "font",        "gradient",    "i",           "indent",      "link",      "lowercase", "margin",
      "mark",        "material",    "mspace",      "nobr",        "noparse",   "pos",       "quad",
      "rotate",      "s",           "size",        "smallcaps",   "space",     "sprite",    "strikethrough",
      "style",       "sub",         "sup",         "u",           "uppercase", "voffset",   "width",
      "line-height", "line-indent", "margin-left", "margin-right"};
  const bool isTag =
      isVerbatim ? tag.Name == "noparse" : tag.Name.starts_with('#') || std::ranges::count(known, tag.Name) > 0;
  const size_t end = isTag ? text.find(u'>', split) : std::u16string_view::npos;
  if (end == std::u16string_view::npos) return 0;
  tag.Value = split < end ? FromUtf16(text.substr(split + 1, end - split - 1)) : "";
  std::erase(tag.Value, '"');
  return end + 1;
}

// "36", "+4", "-4", "150%".
void ReadSize(std::string_view value, RichText::Letter& style) {
  bool isStep = value.starts_with('+') || value.starts_with('-');
  if (value.starts_with('+')) value.remove_prefix(1);
  float number = 0;
  if (std::from_chars(value.data(), value.data() + value.size(), number).ec != std::errc()) return;
  if (!std::isfinite(number)) return;
  if (value.ends_with('%')) {
    style.Scale = number / 100;
    style.Extra = 0;
  } else {
    style.Scale = isStep ? 1 : 0;
    style.Extra = number;
  }
}

// "3", "name=coin", "sheet name=coin".
std::string PictureName(const std::string& value) {
  const size_t split = value.rfind('=');
  return split == std::string::npos ? value : value.substr(split + 1);
}

// The open tags; of each kind, the last one applies.
struct Looks {
  std::vector<RichText::Letter> Sizes{{}}, Colors{{}};
  int32_t Bold = 0, Slanted = 0;

  void Take(const Tag& tag) {
    if (tag.Name == "b") {
      Count(Bold, tag);
    } else if (tag.Name == "i") {
      Count(Slanted, tag);
    } else if (tag.Name == "size") {
      if (RichText::Letter* opened = Open(Sizes, tag)) ReadSize(tag.Value, *opened);
    } else if (tag.Name == "color") {
      if (RichText::Letter* opened = Open(Colors, tag)) opened->Color = ParseColor(tag.Value);
    } else if (tag.Name.starts_with('#')) {
      if (RichText::Letter* opened = Open(Colors, tag)) opened->Color = ParseColor(tag.Name);
    }
  }

  RichText::Letter Letter(char32_t code, int32_t link) const {
    const int style = (Bold > 0 ? RichText::Bold : 0) | (Slanted > 0 ? RichText::Slanted : 0);
    return {code, Sizes.back().Scale, Sizes.back().Extra, link, -1, Colors.back().Color, uint8_t(style)};
  }

 private:
  static void Count(int32_t& open, const Tag& tag) { open = std::max(open + (tag.IsEnd ? -1 : 1), 0); }
  static RichText::Letter* Open(std::vector<RichText::Letter>& looks, const Tag& tag) {
    if (!tag.IsEnd) return &looks.emplace_back(looks.back());
    if (looks.size() > 1) looks.pop_back();
    return nullptr;
  }
};

}  // namespace

RichText::RichText(std::string_view source) {
  const std::u16string text = ToUtf16(source);
  Letters.reserve(text.size());
  Looks looks;
  int32_t link = -1;
  bool isVerbatim = false;
  auto add = [&](char32_t code) { Letters.push_back(looks.Letter(code, link)); };
  for (size_t i = 0; i < text.size();) {
    Tag tag;
    const size_t length = text[i] == u'<' ? ReadTag(std::u16string_view(text).substr(i), isVerbatim, tag) : 0;
    if (length == 0) {
      char32_t code = text[i++];
      if (code == '<' && i < text.size() && text[i] == 0x200B) ++i;  // inserted by EscapeTags
      if ((code & 0xFC00) == 0xD800 && i < text.size()) code = 0x10000 + ((code & 0x3FF) << 10) + (text[i++] & 0x3FF);
      add(code);
      continue;
    }
    i += length;
    if (tag.Name == "noparse") {
      isVerbatim = !tag.IsEnd;
    } else if (tag.Name == "br") {
      add('\n');
    } else if (tag.Name == "sprite" || tag.Name == "quad") {
      add(_picture);
      Letters.back().Picture = int32_t(Pictures.size());
      Pictures.push_back(PictureName(tag.Value));
    } else if (tag.Name == "link") {
      link = tag.IsEnd ? -1 : int32_t(Links.size());
      if (!tag.IsEnd) Links.push_back(tag.Value);
    } else {
      looks.Take(tag);
    }
  }
}

std::string RichText::Plain() const {
  std::u16string plain;
  for (const Letter& letter : Letters) {
    if (letter.Code == _picture) continue;
    if (letter.Code >= 0x10000) {
      plain += char16_t(0xD800 + ((letter.Code - 0x10000) >> 10));
      plain += char16_t(0xDC00 + (letter.Code & 0x3FF));
    } else {
      plain += char16_t(letter.Code);
    }
  }
  return FromUtf16(plain);
}

// ---- Lines

RichText::Line RichText::Measure(size_t first, size_t end, float fontSize) const {
  constexpr float spacing = 1.2f;
  Line line{first, end, 0, 0};
  for (size_t i = first; i < end; ++i) {
    line.Width += Letters[i].Width(fontSize);
    line.Height = std::max(line.Height, Letters[i].Size(fontSize) * spacing);
  }
  if (first == end) line.Height = fontSize * spacing;
  return line;
}

// Chinese and Japanese lines may break after nearly any character. Korean separates words by spaces.
static bool IsWordByItself(char32_t code) {
  const bool isKorean = code < 0x2E80 || (code >= 0x3130 && code < 0x3190) || (code >= 0xAC00 && code < 0xD7A4);
  return IsWide(code) && !isKorean;
}

static bool MayBreakBetween(char32_t last, char32_t next) {
  constexpr std::u32string_view beginNoLine =
      U"。、，．・：；？！）］｝」』】〕〉》〟’”…‥ー々〜～％ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ.,:;?!)]%";
  constexpr std::u32string_view endNoLine = U"（［｛「『【〔〈《〝‘“([";
  if (last == ' ') return next != '%';  // keeps "5 %" together
  constexpr size_t none = std::u32string_view::npos;
  return (IsWordByItself(last) || IsWordByItself(next)) && beginNoLine.find(next) == none &&
         endNoLine.find(last) == none;
}

std::vector<RichText::Line> RichText::Lines(float fontSize, float width, bool breaksWords) const {
  std::vector<Line> lines;
  if (Letters.empty()) return lines;
  const float rounding = fontSize / 1000;
  size_t first = 0;
  size_t wordStart = 0;  // where the line may break
  float used = 0;
  for (size_t i = 0; i < Letters.size(); ++i) {
    const char32_t code = Letters[i].Code;
    if (code == '\n') {
      lines.push_back(Measure(first, i, fontSize));
      first = wordStart = i + 1;
      used = 0;
      continue;
    }
    if (i > first && MayBreakBetween(Letters[i - 1].Code, code)) wordStart = i;
    used += Letters[i].Width(fontSize);
    if (breaksWords && used > width + rounding && wordStart <= first && i > first) wordStart = i;
    if (used > width + rounding && wordStart > first && code != ' ') {
      size_t end = wordStart;
      while (end > first && Letters[end - 1].Code == ' ') --end;
      lines.push_back(Measure(first, end, fontSize));
      first = wordStart;
      used = Measure(first, i + 1, fontSize).Width;
    }
  }
  lines.push_back(Measure(first, Letters.size(), fontSize));
  return lines;
}

Vector2 RichText::Size(float fontSize, float width, bool breaksWords) const {
  Vector2 size;
  for (const Line& line : Lines(fontSize, width, breaksWords)) {
    size = {std::max(size.X, line.Width), size.Y + line.Height};
  }
  return size;
}

}  // namespace Engine
