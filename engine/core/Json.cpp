#include "engine/core/Json.h"

#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/core/Error.h"

namespace Engine {

static constexpr size_t _deepest = 200;  // limits the nesting, since trees are read and freed by recursion

// ---- Reading

namespace {
struct TreeBuilder : nlohmann::json_sax<nlohmann::json> {
  Any Root;
  std::string Failure;

  bool null() override { return Add({}); }
  bool boolean(bool value) override { return Add(value); }
  bool number_integer(int64_t value) override { return Add(value); }
  bool number_unsigned(uint64_t value) override {
    return value <= uint64_t(INT64_MAX) ? Add(int64_t(value)) : Add(double(value));
  }
  bool number_float(double value, const std::string&) override { return Add(value); }
  bool string(std::string& value) override { return Add(std::move(value)); }
  bool binary(binary_t&) override { return false; }
  bool start_object(size_t) override { return Open(ValueMap()); }
  bool start_array(size_t) override { return Open(ValueList()); }
  bool key(std::string& name) override {
    _open.back().Key = std::move(name);
    return true;
  }
  bool end_object() override { return Close(); }
  bool end_array() override { return Close(); }
  bool parse_error(size_t, const std::string&, const nlohmann::detail::exception& error) override {
    Failure = error.what();
    if (size_t prefix = Failure.find("] "); prefix != std::string::npos) Failure.erase(0, prefix + 2);
    Failure.resize(std::min(Failure.find("; last read: "), Failure.size()));  // may be a secret, and errors are logged
    return false;
  }

 private:
  struct Container {
    Any Value;
    std::string Key;
  };
  bool Add(Any value) {
    if (_open.empty()) {
      Root = std::move(value);
    } else if (auto* list = _open.back().Value.As<ValueList>()) {
      list->push_back(std::move(value));
    } else {
      (*_open.back().Value.As<ValueMap>())[_open.back().Key] = std::move(value);
    }
    return true;
  }
  bool Open(Any container) {
    if (_open.size() == _deepest) {
      Failure = "nested too deeply";
      return false;
    }
    _open.push_back({std::move(container), {}});
    return true;
  }
  bool Close() {
    Any value = std::move(_open.back().Value);
    _open.pop_back();
    return Add(std::move(value));
  }
  std::vector<Container> _open;
};
}  // namespace

static bool ParseInto(TreeBuilder& builder, std::string_view text) {
  return nlohmann::json::sax_parse(text.begin(), text.end(), &builder);
}

Any Json::Parse(std::string_view text) {
  TreeBuilder builder;
  if (!ParseInto(builder, text)) throw FormatError("The JSON text can't be read: " + builder.Failure);
  return builder.Root;
}

std::optional<Any> Json::TryParse(std::string_view text) {
  TreeBuilder builder;
  return ParseInto(builder, text) ? std::optional(builder.Root) : std::nullopt;
}

// ---- Writing

namespace {
class JsonWriter {
 public:
  explicit JsonWriter(bool isIndented) : _isIndented(isIndented) {}
  std::string Text;

  void Write(const Any& value) {
    const AnyKind* kind = value.Table();
    if (!kind) {
      Text += "null";
    } else if (kind->Write) {
      Write(kind->Write(value.Data()));
    } else {
      WriteKind(value, *kind);
    }
  }

 private:
  void WriteKind(const Any& value, const AnyKind& kind) {
    switch (kind.Is) {
      case AnyKind::Category::Flag:
        Text += value.ToBool() ? "true" : "false";
        break;
      case AnyKind::Category::Integer:
        Text += value.ToText();
        break;
      case AnyKind::Category::Enumeration:
        Text += std::to_string(value.ToInt());
        break;
      case AnyKind::Category::Number:
        WriteNumber(value);
        break;
      case AnyKind::Category::Text:
        WriteText(*value.As<std::string>());
        break;
      case AnyKind::Category::List:
        Begin('[');
        if (const auto* list = value.As<ValueList>()) {
          for (const Any& element : *list) WriteElement(element);
        } else {
          kind.Each(value.Data(), [this](const Any&, const Any& element) { WriteElement(element); });
        }
        End(']');
        break;
      case AnyKind::Category::Map:
        Begin('{');
        if (const auto* map = value.As<ValueMap>()) {
          for (const auto& [name, element] : *map) WriteMember(name, element);
        } else {
          kind.Each(value.Data(), [this](const Any& key, const Any& element) {
            std::string name;
            if (!ReadText(key, name)) throw SerializationError("A " + TypeName(key.Kind()) + " can't be a JSON key.");
            WriteMember(name, element);
          });
        }
        End('}');
        break;
      case AnyKind::Category::Object:
        if (Object* object = value.As<Object>()) {
          WriteFields(object->GetType(), object);
        } else {
          Text += "null";  // the object has been destroyed
        }
        break;
      case AnyKind::Category::Other:
        if (!kind.Record)
          throw SerializationError("A " + TypeName(value.Kind()) + " has no description and can't be written.");
        WriteFields(*kind.Record, const_cast<void*>(value.Data()));
        break;
    }
  }

  void WriteFields(const Type& type, void* owner) {
    type.CallHandleSaving(owner);
    Begin('{');
    for (const Field* field : type.Fields()) {
      if (!field->Binding) WriteMember(field->Name, field->Get(owner));
    }
    End('}');
  }

  void WriteNumber(const Any& value) {
    double number = value.ToNumber();
    if (!std::isfinite(number)) {  // reads as a number again
      Text += std::isnan(number) ? "\"NaN\"" : number > 0 ? "\"Infinity\"" : "\"-Infinity\"";
      return;
    }
    Text += value.ToText();
  }

  void WriteText(std::string_view text) {
    bool isPlain =
        std::ranges::all_of(text, [](char c) { return c >= 0x20 && c != '"' && c != '\\' && uint8_t(c) < 0x7F; });
    if (isPlain) {
      (Text += '"').append(text) += '"';
    } else {  // invalid UTF-8 becomes U+FFFD, so that the output can always be parsed
      Text += nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
    }
  }

  void WriteElement(const Any& value) {
    BeginLine();
    Write(value);
  }
  void WriteMember(std::string_view name, const Any& value) {
    BeginLine();
    WriteText(name);
    Text += _isIndented ? ": " : ":";
    Write(value);
  }
  void Begin(char bracket) {
    if (++_depth > _deepest) throw SerializationError("The value is nested too deeply, or contains itself.");
    Text += bracket;
  }
  void BeginLine() {
    if (Text.back() != '[' && Text.back() != '{') Text += ',';
    if (_isIndented) Text.append("\n").append(_depth * 2, ' ');
  }
  void End(char bracket) {
    --_depth;
    bool isEmpty = Text.back() == '[' || Text.back() == '{';
    if (_isIndented && !isEmpty) Text.append("\n").append(_depth * 2, ' ');
    Text += bracket;
  }

  bool _isIndented;
  size_t _depth = 0;
};
}  // namespace

std::string Json::Write(const Any& value, bool isIndented) {
  JsonWriter writer(isIndented);
  writer.Write(value);
  return std::move(writer.Text);
}

}  // namespace Engine
