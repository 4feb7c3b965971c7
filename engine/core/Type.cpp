#include "engine/core/Type.h"

#include <cxxabi.h>

#include <algorithm>
#include <charconv>
#include <cstdlib>

#include "engine/core/AuthoredFile.h"
#include "engine/core/Error.h"
#include "engine/core/Text.h"

namespace Engine {

thread_local ReferenceReader* ReferenceReader::Current = nullptr;
thread_local const AuthoredFile* AuthoredFile::Reader = nullptr;

// ---- Enumerations

static std::string_view Trimmed(std::string_view text) {
  size_t start = text.find_first_not_of(" \t\n\r");
  if (start == std::string_view::npos) return {};
  return text.substr(start, text.find_last_not_of(" \t\n\r") - start + 1);
}

EnumTable::EnumTable(const char* type, const char* list) : _type(type) {
  std::string_view rest = list;
  int64_t next = 0;
  while (!Trimmed(rest).empty()) {
    size_t end = std::min(rest.find(','), rest.size());
    std::string_view entry = Trimmed(rest.substr(0, end));
    rest.remove_prefix(std::min(end + 1, rest.size()));
    if (size_t sign = entry.find('='); sign != std::string_view::npos) {
      std::string_view number = Trimmed(entry.substr(sign + 1));
      auto [stop, error] = std::from_chars(number.data(), number.data() + number.size(), next);
      if (error != std::errc() || stop != number.data() + number.size()) {
        throw FormatError(std::string(type) + ": " + std::string(number) + " isn't a plain number.");
      }
      entry = Trimmed(entry.substr(0, sign));
    }
    if (entry.empty()) continue;
    auto above = std::upper_bound(_byValue.begin(), _byValue.end(), next,
                                  [](int64_t value, const auto& known) { return value < known.first; });
    _byValue.insert(above, {next, entry});
    _byName.emplace_back(entry, next);
    ++next;
  }
  std::sort(_byName.begin(), _byName.end());
}

std::string_view EnumTable::Name(int64_t value) const {
  auto found = std::lower_bound(_byValue.begin(), _byValue.end(), value,
                                [](const auto& entry, int64_t wanted) { return entry.first < wanted; });
  return found != _byValue.end() && found->first == value ? found->second : std::string_view();
}

std::optional<int64_t> EnumTable::Value(std::string_view name, bool ignoreCase) const {
  name = Trimmed(name);
  auto found = std::lower_bound(_byName.begin(), _byName.end(), name,
                                [](const auto& entry, std::string_view wanted) { return entry.first < wanted; });
  if (found != _byName.end() && found->first == name) return found->second;
  if (ignoreCase) {
    for (const auto& [value, known] : _byValue) {
      if (CompareText(known, name, true) == 0) return value;
    }
  }
  int64_t number = 0;
  auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), number);
  if (!name.empty() && error == std::errc() && end == name.data() + name.size()) return number;
  if (name.find(',') == std::string_view::npos) return std::nullopt;
  number = 0;  // "Left, Top" of a set of flags
  while (!name.empty()) {
    size_t comma = std::min(name.find(','), name.size());
    auto part = Value(name.substr(0, comma), ignoreCase);
    if (!part) return std::nullopt;
    number |= *part;
    name.remove_prefix(std::min(comma + 1, name.size()));
  }
  return number;
}

std::string EnumTable::Text(int64_t value, bool isFlags) const {
  if (std::string_view name = Name(value); !name.empty()) return std::string(name);
  if (!isFlags) return std::to_string(value);
  std::string text;
  int64_t rest = value;
  for (const auto& [flag, name] : _byValue) {
    if (flag == 0 || (rest & flag) != flag) continue;
    text += (text.empty() ? "" : ", ") + std::string(name);
    rest &= ~flag;
  }
  return rest == 0 ? text : std::to_string(value);
}

// ---- Names of classes

std::string Demangled(const char* symbol) {
  int status = 0;
  char* name = abi::__cxa_demangle(symbol, nullptr, nullptr, &status);
  std::string text = status == 0 ? name : symbol;
  std::free(name);
  return text;
}

std::string FullTypeName(std::type_index type) { return Demangled(type.name()); }

std::string TypeName(std::type_index type) {
  static std::mutex lock;
  static std::unordered_map<std::type_index, std::string> known;
  std::lock_guard guard(lock);
  auto [entry, isNew] = known.try_emplace(type);
  if (!isNew) return entry->second;
  std::string full = FullTypeName(type);
  // Finds the last name outside all brackets and counts its template arguments.
  size_t start = 0;
  size_t end = full.size();
  int depth = 0;
  int arguments = 0;
  for (size_t i = 0; i < full.size(); ++i) {
    char c = full[i];
    if (c == '<' || c == '(') {
      if (depth++ == 0) end = i, arguments = c == '<';
    } else if (c == '>' || c == ')') {
      --depth;
    } else if (c == ',' && depth == 1) {
      ++arguments;
    } else if (c == ':' && depth == 0) {
      start = i + 1;
      end = full.size();
      arguments = 0;
    }
  }
  if (full == FullTypeName(typeid(std::string))) return entry->second = "Text";
  entry->second = full.substr(start, end - start) + (arguments ? "`" + std::to_string(arguments) : "");
  return entry->second;
}

// ---- Described classes

static std::vector<const Type*>& AllTypes() {
  static std::vector<const Type*> all;
  return all;
}

Type::Type(std::type_index kind, const Type* base, void (*fill)(Type&), Makers makers)
    : _kind(kind), _fullName(FullTypeName(kind)), _base(base), _fill(fill), _makers(makers) {
  size_t start = _fullName.rfind("::");
  _name = std::string_view(_fullName).substr(start == std::string::npos ? 0 : start + 2);
  AllTypes().push_back(this);
}

Type::~Type() = default;

void Type::AddField(const Field& field) { _ownFields.push_back(field); }

void Type::AddOperation(std::string_view name, std::initializer_list<std::type_index> parameters,
                        std::type_index result, Any (*call)(Object& target, std::span<const Any> arguments)) {
  _ownOperations.push_back({name, parameters, result, call});
}

// Builds the lists on first use, when every table of the program exists.
void Type::Complete() const {
  std::call_once(_completed, [this] {
    Type& self = const_cast<Type&>(*this);
    self._fill(self);
    if (_fillProperties) _fillProperties(self);
    if (_base) self._fields = _base->Fields();
    for (const Field& field : _ownFields) self._fields.push_back(&field);
  });
}

Type::Properties::Properties(const Type& type, void (*fill)(Type&)) { const_cast<Type&>(type)._fillProperties = fill; }

bool Type::IsA(const Type& other) const {
  for (const Type* type = this; type; type = type->_base) {
    if (type == &other) return true;
  }
  return &other == &OfObject();
}

const std::vector<const Field*>& Type::Fields() const {
  Complete();
  return _fields;
}

const Field* Type::FindField(std::string_view name) const {
  const auto& fields = Fields();
  auto found = std::find_if(fields.rbegin(), fields.rend(), [&](const Field* field) { return field->Name == name; });
  return found == fields.rend() ? nullptr : *found;
}

std::vector<const NamedOperation*> Type::Operations() const {
  std::vector<const NamedOperation*> operations;
  if (_base) operations = _base->Operations();
  Complete();
  for (const NamedOperation& operation : _ownOperations) operations.push_back(&operation);
  return operations;
}

const NamedOperation* Type::FindOperation(std::string_view name) const {
  for (const Type* type = this; type; type = type->_base) {
    type->Complete();
    for (const NamedOperation& operation : type->_ownOperations) {
      if (operation.Name == name) return &operation;
    }
  }
  return nullptr;
}

std::unique_ptr<Object> Type::Make() const {
  if (!_makers.Make) throw NotSupportedError(FullName() + " has no default constructor.", FullName());
  return std::unique_ptr<Object>(_makers.Make());
}

void Type::CallHandleLoaded(void* owner) const {
  if (_makers.Loaded) _makers.Loaded(owner);
}

void Type::CallHandleSaving(void* owner) const {
  if (_makers.Saving) _makers.Saving(owner);
}

const Type* Type::Find(std::string_view name) {
  static const auto byName = [] {
    std::unordered_map<std::string_view, std::vector<const Type*>> names;
    for (const Type* type : AllTypes()) {
      names[type->_name].push_back(type);
      if (type->_fullName != type->_name) names[type->_fullName].push_back(type);
    }
    return names;
  }();
  auto found = byName.find(name);
  if (found == byName.end()) return nullptr;
  if (found->second.size() > 1) {
    throw ArgumentError("Two classes are called " + std::string(name) + ": " + found->second[0]->FullName() + " and " +
                            found->second[1]->FullName() + ".",
                        std::string(name));
  }
  return found->second[0];
}

const Type* Type::Find(std::type_index kind) {
  static const auto byKind = [] {
    std::unordered_map<std::type_index, const Type*> kinds;
    for (const Type* type : AllTypes()) kinds.emplace(type->_kind, type);
    return kinds;
  }();
  auto found = byKind.find(kind);
  return found == byKind.end() ? nullptr : found->second;
}

const Type& Type::OfObject() {
  static const Type type(std::type_identity<Object>(), nullptr, [](Type&) {});
  return type;
}

template struct ValueAccess<bool>;
template struct ValueAccess<int32_t>;
template struct ValueAccess<int64_t>;
template struct ValueAccess<float>;
template struct ValueAccess<double>;
template struct ValueAccess<std::string>;

// ---- Records

size_t HashRecord(const Type& type, const void* record) {
  size_t hash = 0;
  for (const Field* field : type.Fields()) hash = hash * 31 + field->Get(const_cast<void*>(record)).Hash();
  return hash;
}

bool IsEqualRecord(const Type& type, const void* a, const void* b) {
  return std::ranges::all_of(type.Fields(), [&](const Field* field) {
    return field->Get(const_cast<void*>(a)) == field->Get(const_cast<void*>(b));
  });
}

void FillRecord(const Type& type, void* record, const Any& tree) {
  if (tree.IsNone()) return;  // a JSON null leaves the record unchanged
  const ValueMap* members = tree.As<ValueMap>();
  if (!members) throw FormatError(type.Name() + " can't be read from " + tree.ToText() + ".");
  for (const auto& [name, value] : *members) {
    const Field* field = type.FindField(name);
    if (!field) {
      if (AuthoredFile::Reader) AuthoredFile::Reader->HandleUnknown(name);
      continue;
    }
    try {
      field->Set(record, value);
    } catch (const Error& error) {
      throw FormatError(name + ": " + error.what(), error.Subject.empty() ? name : name + "." + error.Subject);
    }
  }
  type.CallHandleLoaded(record);
}

void ThrowUnfit(const Any& data, const std::type_info& wanted) {
  std::string given = data.IsNone() ? "a missing value" : data.Count() ? "a list" : "'" + data.ToText() + "'";
  const std::string name = TypeName(wanted);
  throw InvalidCastError(given + " isn't a valid " + (name.starts_with("vector`") ? "list" : name) + ".");
}

void ThrowArgumentCount(size_t wanted, size_t given) {
  throw ArgumentError(std::to_string(wanted) + " arguments expected, " + std::to_string(given) + " given.");
}

}  // namespace Engine
