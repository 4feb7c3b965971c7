/*
 * Turns object graphs into bytes and back, in the record format of .NET's binary serialization.
 * ObjectReader works in two passes: ReadValue collects the numbered objects, then Resolve converts
 * them from the root down, so a reference may point to an object that comes later. ObjectWriter
 * starts with the root, queues the lists, maps and records it meets, and refers to them by number.
 * The game's own classes go through StoredClass and must be added there before their objects are
 * read or written. Fail reports bad data as an Engine::SerializationError.
 */
#include "source/Common/Util/BinaryObjects.h"

#include <algorithm>
#include <cstring>
#include <deque>
#include <variant>

#include "engine/core/DateTime.h"
#include "engine/core/Error.h"
#include "engine/core/Text.h"

namespace Quib {

using Engine::Any;

// ---- Classes

static std::vector<const StoredClass*>& StoredClasses() {
  // Created on the first call, so a class that is added while other source files are still being
  // initialized finds the list ready.
  static std::vector<const StoredClass*> all;
  return all;
}

// Keeps the address, so the object must live as long as classes are looked up. If two have the
// same name, Find returns the one added first.
void StoredClass::Add() { StoredClasses().push_back(this); }

const StoredClass* StoredClass::Find(std::string_view name) {
  auto found = std::ranges::find(StoredClasses(), name, &StoredClass::Name);
  return found == StoredClasses().end() ? nullptr : *found;
}

// The writer starts from a type, the reader from a stored name. Null means that no such class was
// added, and WriteRecord then fails.
const StoredClass* StoredClass::Find(const Engine::Type* type) {
  auto found = std::ranges::find(StoredClasses(), type, &StoredClass::Type);
  return found == StoredClasses().end() ? nullptr : *found;
}

// ---- The format's numbers

namespace {
// The position gives the number in the data, from Header = 0 to ArraySingleString = 17, so
// inserting or moving a record would make stored files unreadable.
enum class Record : uint8_t {
  Header,
  ClassWithId,
  SystemClassWithMembers,
  ClassWithMembers,
  SystemClassWithMembersAndTypes,
  ClassWithMembersAndTypes,
  String,
  Array,
  MemberPrimitiveTyped,
  MemberReference,
  Null,
  End,
  Library,
  NullMultiple256,
  NullMultiple,
  ArraySinglePrimitive,
  ArraySingleObject,
  ArraySingleString,
};
// These are stored as numbers too. ReadTypeDetails relies on PrimitiveArray, 7, being the last.
enum class Kind : uint8_t { Primitive, String, Object, SystemClass, Class, ObjectArray, StringArray, PrimitiveArray };
// The number 4 isn't used, so Decimal is set to 5 and the others follow it up to UInt64 = 16. In
// the writer, None marks a value that needs a record of its own.
enum class Primitive : uint8_t {
  None,
  Boolean,
  Byte,
  Char,
  Decimal = 5,
  Double,
  Int16,
  Int32,
  Int64,
  SByte,
  Single,
  TimeSpan,
  DateTime,
  UInt16,
  UInt32,
  UInt64,
};
// Bounds the recursion of ReadValue and Resolve, and in the writer the distance from the root,
// which is what ends the writing of objects that contain each other.
constexpr int32_t _deepest = 100;
constexpr size_t _maxNulls = 1 << 20;  // a few bytes can stand for any number of nulls

bool IsOf(const Any& value, Engine::AnyKind::Category sort) { return value.Table() && value.Table()->Is == sort; }
[[noreturn]] void Fail(const std::string& what) { throw Engine::SerializationError("Stored object: " + what + "."); }

// ---- Reading

struct Reference {
  // The object's key in ObjectReader::_objects. The object itself may come later in the data, so a
  // number can't be looked up before everything is read.
  int32_t Id;
};
using Value = std::variant<Any, Reference>;
// Objects of one class share a description through the pointer in Stored. If Types isn't empty, it
// has one entry for each of Members, in the same order.
struct ClassLayout {
  std::string Name;
  std::vector<std::string> Members;
  std::vector<std::pair<Kind, Primitive>> Types;  // empty: each value states its own type
};
// An object starts as raw Values, which may hold references, and gets its Ready in Resolve. Texts
// and byte lists have no references and are Ready as soon as they are read.
struct Stored {
  std::shared_ptr<const ClassLayout> Class;  // null: a list, or an object that is in Ready
  std::vector<Value> Values;
  std::optional<Any> Ready;  // the converted object
  bool IsOpen = false;       // is being converted
};

class ObjectReader {
 public:
  // Keeps a view and no copy, so the bytes must outlive the reader.
  explicit ObjectReader(std::span<const uint8_t> bytes) : _rest(bytes) {}

  Any Read() {
    if (ReadNumber<Record>() != Record::Header) Fail("there is no header");
    int32_t root = ReadNumber<int32_t>();
    // Read to move past them; the writer puts -1, 1 and 0 here.
    for (int i = 0; i < 3; ++i) ReadNumber<int32_t>();  // header and version
    while (!_isAtEnd) ReadValue(0);
    // Now that all objects are known, references to later ones can be followed. Root number 0 is
    // how the writer stores a none.
    return root == 0 ? Any() : Resolve(Reference{root}, 0);
  }

 private:
  template <class T>
  T ReadNumber() {
    // Copied with memcpy because numbers in the data can start at any address. The bytes keep
    // their order, so the device must be little-endian like the format.
    T number;
    if (_rest.size() < sizeof(T)) Fail("the data ends unexpectedly");
    std::memcpy(&number, _rest.data(), sizeof(T));
    _rest = _rest.subspan(sizeof(T));
    return number;
  }
  int32_t ReadCount() {
    int32_t count = ReadNumber<int32_t>();
    // Some callers convert the count to size_t, where -1 would become a huge number.
    if (count < 0) Fail("a count is below 0");
    return count;
  }
  std::string ReadText() {
    size_t length = 0;
    for (int shift = 0;; shift += 7) {
      uint8_t part = ReadNumber<uint8_t>();
      // The length comes in groups of 7 bits, the lowest first, and a byte of 128 or more says
      // that another follows. The bytes 172 and 2 give 44 + (2 << 7) = 300.
      length |= size_t(part & 127) << shift;
      if (part < 128) break;
      // A shift of 28 belongs to the fifth byte, the last that a length may have.
      if (shift == 28) Fail("a text has no length");
    }
    if (_rest.size() < length) Fail("the data ends unexpectedly");
    std::string text(reinterpret_cast<const char*>(_rest.data()), length);
    _rest = _rest.subspan(length);
    return text;
  }
  Any ReadPrimitive(Primitive type) {
    switch (type) {
      case Primitive::Boolean:
        return ReadNumber<uint8_t>() != 0;
      case Primitive::Byte:
        return ReadNumber<uint8_t>();
      case Primitive::SByte:
        return ReadNumber<int8_t>();
      case Primitive::Int16:
        return ReadNumber<int16_t>();
      case Primitive::UInt16:
        return ReadNumber<uint16_t>();
      case Primitive::Int32:
        return ReadNumber<int32_t>();
      case Primitive::UInt32:
        return ReadNumber<uint32_t>();
      case Primitive::Int64:
        return ReadNumber<int64_t>();
      case Primitive::UInt64:
        return ReadNumber<uint64_t>();
      case Primitive::Single:
        return ReadNumber<float>();
      case Primitive::Double:
        return ReadNumber<double>();
      case Primitive::TimeSpan:
        return Engine::TimeSpan{ReadNumber<int64_t>()};
      case Primitive::DateTime: {  // the kind in the two upper bits
        uint64_t data = ReadNumber<uint64_t>();
        // The lower 62 bits are the ticks. Two bits can hold 0 to 3, but 3 is taken as 2, the
        // highest kind passed on.
        return Engine::DateTime{int64_t(data & ~(uint64_t(3) << 62)),
                                Engine::DateKind(std::min<uint64_t>(data >> 62, 2))};
      }
      case Primitive::Decimal:
        // A decimal is stored as text and handed on as text, not as a number.
        return ReadText();
      default:
        Fail("a value has an unknown type");
    }
  }

  Stored& NewObject(int32_t id) {
    // References and class descriptions are found by number, so a number must be unique. Callers
    // keep the returned reference while nested objects are added, which works because
    // unordered_map doesn't move its elements when it grows.
    if (_objects.contains(id)) Fail("two objects have the same number");
    return _objects[id];
  }

  // Returns the next value. A record that stands for several values is used up after that many calls.
  Value ReadValue(int32_t depth) {
    if (_nulls > 0) return --_nulls, Any();
    if (depth > _deepest) Fail("it is nested too deeply");
    Record record;
    // Library records may stand in front of a value. They are skipped, since classes are found by
    // name alone.
    while ((record = ReadNumber<Record>()) == Record::Library) {
      ReadNumber<int32_t>();
      ReadText();
    }
    switch (record) {
      case Record::ClassWithId:
      case Record::SystemClassWithMembers:
      case Record::ClassWithMembers:
      case Record::SystemClassWithMembersAndTypes:
      case Record::ClassWithMembersAndTypes:
        return ReadClass(record, depth);
      case Record::String: {
        int32_t id = ReadNumber<int32_t>();
        NewObject(id).Ready = ReadText();
        // A text has a number like other objects, so that a later MemberReference can refer to it
        // again.
        return Reference{id};
      }
      case Record::Array:
      case Record::ArraySinglePrimitive:
      case Record::ArraySingleObject:
      case Record::ArraySingleString:
        return ReadArray(record, depth);
      case Record::MemberPrimitiveTyped:
        return ReadPrimitive(ReadNumber<Primitive>());
      case Record::MemberReference:
        return Reference{ReadNumber<int32_t>()};
      case Record::Null:
        return Any();
      case Record::NullMultiple256:
        return AddNulls(ReadNumber<uint8_t>());
      case Record::NullMultiple:
        return AddNulls(size_t(ReadCount()));
      case Record::End:
        // Read asks for values at depth 0, while those within an object or list have at least 1.
        if (depth > 0) Fail("it ends within an object");
        _isAtEnd = true;
        return Any();
      default:
        Fail("record " + std::to_string(int(record)) + " is unknown");
    }
  }
  Any AddNulls(size_t count) {
    // Adds up over the whole data, so many small records count against the same limit as one large
    // one.
    _allNulls += count;
    if (count == 0 || _allNulls > _maxNulls) Fail("a list has too many gaps");
    // A record for 5 nulls returns the first one now and leaves 4 for the next calls of ReadValue.
    // A count of 0 was refused above, as 0 - 1 would wrap round to the largest size_t.
    _nulls = count - 1;
    return {};
  }

  Value ReadClass(Record record, int32_t depth) {
    int32_t id = ReadNumber<int32_t>();
    Stored& object = NewObject(id);
    if (record == Record::ClassWithId) {
      auto known = _objects.find(ReadNumber<int32_t>());
      // The number must be that of an object with a description. A text, a list or this object
      // itself, which is already in _objects, has no Class and is refused.
      if (known == _objects.end() || !known->second.Class) Fail("a class is used before it is described");
      object.Class = known->second.Class;
    } else {
      object.Class = ReadLayout(record);
    }
    // Class is set before the members are read, so a nested object of the same class can already
    // refer to this one's description.
    const ClassLayout& layout = *object.Class;
    for (size_t i = 0; i < layout.Members.size(); ++i) {
      // Members described as primitive stand in the data as bare bytes. Others, and all members of
      // a layout without types, begin with a record that says what they are.
      bool isInline = !layout.Types.empty() && layout.Types[i].first == Kind::Primitive;
      object.Values.push_back(isInline ? Value(ReadPrimitive(layout.Types[i].second)) : ReadValue(depth + 1));
    }
    return Reference{id};
  }
  std::shared_ptr<const ClassLayout> ReadLayout(Record record) {
    auto layout = std::make_shared<ClassLayout>();
    layout->Name = ReadText();
    for (int32_t count = ReadCount(); count > 0; --count) layout->Members.push_back(ReadText());
    if (record == Record::SystemClassWithMembersAndTypes || record == Record::ClassWithMembersAndTypes) {
      // All kinds come first, then the details of those that have some, so this takes two loops.
      // For an int, an object and an int the bytes are 0, 2, 0 and then 8, 8.
      for (size_t i = 0; i < layout->Members.size(); ++i) layout->Types.push_back({ReadNumber<Kind>(), {}});
      for (auto& [kind, primitive] : layout->Types) primitive = ReadTypeDetails(kind);
    }
    // Classes outside the system's end with their library's number, which has to be read to reach
    // the first member.
    if (record == Record::ClassWithMembers || record == Record::ClassWithMembersAndTypes) ReadNumber<int32_t>();
    return layout;
  }
  Primitive ReadTypeDetails(Kind kind) {
    // A kind is a raw byte from the data and can be above the last known one. Its details would
    // then have an unknown length, and what follows couldn't be read.
    if (kind > Kind::PrimitiveArray) Fail("a member has an unknown type");
    if (kind == Kind::Primitive || kind == Kind::PrimitiveArray) return ReadNumber<Primitive>();
    // The declared class name is passed over, because the object that fills the member states its
    // own class.
    if (kind == Kind::SystemClass || kind == Kind::Class) ReadText();
    if (kind == Kind::Class) ReadNumber<int32_t>();
    return Primitive::None;
  }

  Value ReadArray(Record record, int32_t depth) {
    int32_t id = ReadNumber<int32_t>();
    Stored& array = NewObject(id);
    int32_t count = 0;
    Kind kind = Kind::Object;
    Primitive primitive = Primitive::None;
    if (record == Record::Array) {
      // Shapes 0 and 1 are a plain list and a list of lists. Both have one dimension and no lower
      // bound that would have to be read.
      if (ReadNumber<uint8_t>() > 1 || ReadNumber<int32_t>() != 1) Fail("a list has more than one dimension");
      count = ReadCount();
      kind = ReadNumber<Kind>();
      primitive = ReadTypeDetails(kind);
    } else {
      count = ReadCount();
      if (record == Record::ArraySinglePrimitive) {
        kind = Kind::Primitive;
        primitive = ReadNumber<Primitive>();
      }
    }
    if (kind == Kind::Primitive && primitive == Primitive::Byte) {
      // Checked before the bytes are copied as one block. Lists of other values grow as their
      // elements are read, so a wrong count there reserves no memory in advance.
      if (_rest.size() < size_t(count)) Fail("the data ends unexpectedly");
      array.Ready = Engine::Bytes(_rest.begin(), _rest.begin() + count);
      _rest = _rest.subspan(size_t(count));
    } else {
      for (; count > 0; --count) {
        array.Values.push_back(kind == Kind::Primitive ? Value(ReadPrimitive(primitive)) : ReadValue(depth + 1));
      }
    }
    return Reference{id};
  }

  // ---- From records to values

  Any Resolve(const Value& value, int32_t depth) {
    const Reference* reference = std::get_if<Reference>(&value);
    if (!reference) return std::get<Any>(value);
    auto found = _objects.find(reference->Id);
    if (found == _objects.end()) Fail("an object is missing");
    Stored& object = found->second;
    // Each object is converted once; further references to it get the kept result.
    if (object.Ready) return *object.Ready;
    // IsOpen isn't set back, but a converted object has Ready and returned above. Coming here a
    // second time means that the object was reached through its own members.
    if (std::exchange(object.IsOpen, true)) Fail("an object contains itself");
    if (depth > _deepest) Fail("it is nested too deeply");
    object.Ready = object.Class ? ResolveClass(object, depth + 1) : ResolveList(object.Values, depth + 1);
    return *object.Ready;
  }
  Any ResolveList(std::span<const Value> values, int32_t depth) {
    Engine::ValueList list;
    list.reserve(values.size());
    for (const Value& value : values) list.push_back(Resolve(value, depth));
    return list;
  }

  Any ResolveClass(const Stored& object, int32_t depth) {
    std::string_view name = object.Class->Name;
    // The full name is looked up first, so an added class takes precedence over the built-in names
    // below.
    if (const StoredClass* known = StoredClass::Find(name)) return ResolveRecord(object, *known, depth);
    // The platform's own: the name behind its namespaces, without the types that it contains.
    name = name.substr(0, name.find('['));
    // The brackets had to go first, since the types in them contain dots as well.
    // "System.Collections.Generic.List`1" becomes "List`1". Without a dot, rfind returns npos,
    // npos + 1 is 0, and the name stays whole, like the "Dictionary`2" from WriteMap.
    name = name.substr(name.rfind('.') + 1);
    if (name == "List`1") return ResolveItems(object, depth);
    if (name == "HashSet`1") return Member(object, "Elements", depth);
    if (name == "Dictionary`2") return ResolveMap(object, depth);
    bool isBoxed = object.Values.size() == 1;  // an enumerator or a number that stands alone
    // The writer's own "Value" class, used for a root that is a plain number, is unwrapped here
    // too.
    if (isBoxed && (object.Class->Members[0] == "value__" || object.Class->Members[0] == "m_value")) {
      return Resolve(object.Values[0], depth);
    }
    Fail("unknown class: " + object.Class->Name);
  }
  const Value* FindMember(const Stored& object, std::string_view name) {
    auto found = std::ranges::find(object.Class->Members, name);
    return found == object.Class->Members.end() ? nullptr
                                                : &object.Values[size_t(found - object.Class->Members.begin())];
  }
  Any Member(const Stored& object, std::string_view name, int32_t depth) {
    const Value* member = FindMember(object, name);
    return member ? Resolve(*member, depth) : Any();
  }
  Any ResolveItems(const Stored& object, int32_t depth) {  // the list behind them may be longer
    Any items = Member(object, "_items", depth);
    // The array behind a list can have spare room: with 4 items and a size of 3, three are kept.
    // The clamp limits a stated size of 9 to the 4 that exist.
    auto size = size_t(std::clamp<int64_t>(Member(object, "_size", depth).ToInt(), 0, int64_t(items.Count())));
    // ReadArray keeps bytes as one block and not as a ValueList, so they need a branch of their
    // own.
    if (auto* bytes = items.As<Engine::Bytes>())
      return Engine::Bytes(bytes->begin(), bytes->begin() + std::ptrdiff_t(size));
    if (auto* list = items.As<Engine::ValueList>()) {
      return Engine::ValueList(list->begin(), list->begin() + std::ptrdiff_t(size));
    }
    Fail("a list has no elements");
  }
  Any ResolveMap(const Stored& object, int32_t depth) {
    std::vector<std::pair<Any, Any>> entries;
    // A map without this member is taken as empty.
    if (const Value* pairs = FindMember(object, "KeyValuePairs")) {
      const auto* reference = std::get_if<Reference>(pairs);
      auto found = reference ? _objects.find(reference->Id) : _objects.end();
      if (found == _objects.end()) Fail("a map has no entries");
      // The pairs are taken from the raw values and not through Resolve, because ResolveClass has
      // no case for a pair. Keys and values do go through it, by way of Member.
      for (const Value& pair : found->second.Values) {
        const auto* entry = std::get_if<Reference>(&pair);
        auto stored = entry ? _objects.find(entry->Id) : _objects.end();
        if (stored == _objects.end() || !stored->second.Class) Fail("a map has a gap");
        entries.emplace_back(Member(stored->second, "key", depth), Member(stored->second, "value", depth));
      }
    }
    // This also holds for no entries, so an empty map becomes a ValueMap whatever its keys were.
    // If a key occurs twice, the later value replaces the earlier one.
    if (std::ranges::all_of(entries, [](const auto& entry) { return entry.first.template Is<std::string>(); })) {
      Engine::ValueMap map;
      for (auto& [key, value] : entries) map[key.Get<std::string>()] = std::move(value);
      return map;
    }
    Engine::OrderedMap<Any, Any> map;
    for (auto& [key, value] : entries) map[key] = std::move(value);
    return map;
  }
  Any ResolveRecord(const Stored& object, const StoredClass& known, int32_t depth) {
    Engine::ValueMap members;
    for (size_t i = 0; i < object.Values.size(); ++i) {
      // Members are handed on by name, so their order in the data doesn't matter to this step.
      members[object.Class->Members[i]] = Resolve(object.Values[i], depth);
    }
    try {
      return known.Make(members);
    } catch (const Engine::Error& error) {
      // The try block covers Make alone, so an error from a nested record passes through with its
      // own class name and isn't wrapped again. The first exception stays attached.
      throw Engine::SerializationError(std::string(known.Name) + ": " + error.what(), error.Subject,
                                       std::current_exception());
    }
  }

  std::span<const uint8_t> _rest;
  std::unordered_map<int32_t, Stored> _objects;
  // _nulls are those that ReadValue still has to hand out, _allNulls the sum that AddNulls checks
  // against the limit.
  size_t _nulls = 0, _allNulls = 0;
  bool _isAtEnd = false;
};

// ---- Writing

struct PrimitiveForm {
  Primitive Type = Primitive::None;
  size_t Size = 0;
};
PrimitiveForm FormOf(const Any& value) {
  static const std::unordered_map<std::type_index, PrimitiveForm> forms{
      {typeid(bool), {Primitive::Boolean, 1}},
      {typeid(uint8_t), {Primitive::Byte, 1}},
      {typeid(int8_t), {Primitive::SByte, 1}},
      {typeid(int16_t), {Primitive::Int16, 2}},
      {typeid(uint16_t), {Primitive::UInt16, 2}},
      {typeid(int32_t), {Primitive::Int32, 4}},
      {typeid(uint32_t), {Primitive::UInt32, 4}},
      {typeid(int64_t), {Primitive::Int64, 8}},
      {typeid(uint64_t), {Primitive::UInt64, 8}},
      {typeid(float), {Primitive::Single, 4}},
      {typeid(double), {Primitive::Double, 8}},
      {typeid(Engine::TimeSpan), {Primitive::TimeSpan, 8}},
      {typeid(Engine::DateTime), {Primitive::DateTime, 8}}};
  // WritePrimitive copies four bytes from the value, so a stored enum must be that wide. Its
  // number is stored and not its name, so renumbering an enum changes what old data means.
  if (IsOf(value, Engine::AnyKind::Category::Enumeration)) return {Primitive::Int32, 4};
  auto found = forms.find(value.Kind());
  return found == forms.end() ? PrimitiveForm() : found->second;
}

class ObjectWriter {
 public:
  Engine::Bytes Write(const Any& root) {
    WriteNumber(Record::Header);
    // The root's number comes first, and 0 says that no object follows. Read passes over the other
    // three.
    for (int32_t number : {root.IsNone() ? 0 : _rootId, -1, 1, 0}) WriteNumber(number);
    WriteNumber(Record::Library);
    WriteNumber(_libraryId);
    WriteText("Quib");
    // The root has depth 0, and what it refers to gets 1. Objects wait in a queue, so nesting adds
    // no recursion here.
    if (!root.IsNone()) _waiting.push_back({_rootId, 0, root});
    while (!_waiting.empty()) {
      Waiting next = std::move(_waiting.front());
      _waiting.pop_front();
      _depth = next.Depth + 1;
      // Objects that contain each other would be queued again without end, but each round is one
      // deeper, so the limit stops them.
      if (_depth > _deepest) Fail("objects contain each other");
      WriteObject(next.Id, next.Value);
    }
    WriteNumber(Record::End);
    // Moves the buffer out, so a writer can be used for one object graph only.
    return std::move(_bytes);
  }

 private:
  using Members = std::vector<std::pair<std::string_view, Value>>;
  struct Waiting {
    int32_t Id, Depth;
    Any Value;
  };
  // _lastId starts at the library's 2, so the first object after the root gets 3.
  static constexpr int32_t _rootId = 1, _libraryId = 2;

  template <class T>
  void WriteNumber(T number) {
    const auto* bytes = reinterpret_cast<const uint8_t*>(&number);
    _bytes.insert(_bytes.end(), bytes, bytes + sizeof(T));
  }
  void WriteText(std::string_view text) {
    size_t length = text.size();
    // The cast keeps the lowest 7 bits and the mark for another byte. For 300, 300 | 128 is 428,
    // which is 172 as a byte, and 2 is left for the last one; ReadText turns them back into 300.
    for (; length > 127; length >>= 7) _bytes.push_back(uint8_t(length | 128));
    _bytes.push_back(uint8_t(length));
    _bytes.insert(_bytes.end(), text.begin(), text.end());
  }
  void WritePrimitive(const Any& value) {
    if (const auto* date = value.As<Engine::DateTime>()) {
      // The reverse of ReadPrimitive. The ticks must fit into the lower 62 bits, or they would mix
      // with the kind.
      WriteNumber(uint64_t(date->Ticks) | uint64_t(date->Kind) << 62);
    } else {
      const auto* bytes = static_cast<const uint8_t*>(value.Data());
      _bytes.insert(_bytes.end(), bytes, bytes + FormOf(value).Size);
    }
  }

  // Writes a value in its place. Lists, maps and records are only referred to, and written later.
  void WriteValue(const Value& value) {
    const Any* plain = std::get_if<Any>(&value);
    if (!plain) {
      WriteNumber(Record::MemberReference);
      WriteNumber(std::get<Reference>(value).Id);
    } else if (plain->IsNone()) {
      WriteNumber(Record::Null);
    } else if (plain->Is<std::string>()) {
      WriteObject(++_lastId, *plain);
    } else if (Primitive type = FormOf(*plain).Type; type != Primitive::None) {
      WriteNumber(Record::MemberPrimitiveTyped);
      WriteNumber(type);
      WritePrimitive(*plain);
    } else {
      // Every occurrence gets a new number, so an object that is referred to from two places is
      // written twice and read back as two.
      _waiting.push_back({++_lastId, _depth, *plain});
      WriteValue(Reference{_lastId});
    }
  }

  void WriteObject(int32_t id, const Any& value) {
    if (const auto* text = value.As<std::string>()) {
      WriteNumber(Record::String);
      WriteNumber(id);
      WriteText(*text);
    } else if (FormOf(value).Type != Primitive::None) {
      // Only a root comes here, as WriteValue writes plain numbers in their place. A root needs a
      // numbered object around it, and ResolveClass takes the number out again.
      WriteClass(id, "Value", false, {{"m_value", value}});
    } else if (const auto* bytes = value.As<Engine::Bytes>()) {
      // In a block each byte takes one byte. As an element of an object list it would take three:
      // record, type and value.
      WriteArrayStart(Record::ArraySinglePrimitive, id, bytes->size());
      WriteNumber(Primitive::Byte);
      _bytes.insert(_bytes.end(), bytes->begin(), bytes->end());
    } else if (IsOf(value, Engine::AnyKind::Category::List)) {
      WriteArrayStart(Record::ArraySingleObject, id, value.Count());
      value.Table()->Each(value.Data(), [this](const Any&, const Any& element) { WriteValue(element); });
    } else if (IsOf(value, Engine::AnyKind::Category::Map)) {
      WriteMap(id, value);
    } else {
      WriteRecord(id, value);
    }
  }
  void WriteArrayStart(Record record, int32_t id, size_t count) {
    WriteNumber(record);
    WriteNumber(id);
    WriteNumber(int32_t(count));
  }
  void WriteMap(int32_t id, const Any& map) {
    // The map's record refers to the list of pairs, so the list needs its number before it is
    // written.
    int32_t pairs = ++_lastId;
    // ResolveMap reads KeyValuePairs alone; the other three members complete the format's usual
    // description of a dictionary.
    WriteClass(id, "Dictionary`2", false,
               {{"Version", Any(0)},
                {"Comparer", Any()},
                {"HashSize", Any(int32_t(map.Count()))},
                {"KeyValuePairs", Reference{pairs}}});
    WriteArrayStart(Record::ArraySingleObject, pairs, map.Count());
    map.Table()->Each(map.Data(), [this](const Any& key, const Any& element) {
      // A pair is written in place as an element of the list, while a key or value that is itself
      // a list, map or record goes to the queue.
      WriteClass(++_lastId, "KeyValuePair`2", false, {{"key", key}, {"value", element}});
    });
  }
  void WriteRecord(int32_t id, const Any& record) {
    const Engine::Type* type = record.Table()->Record;
    const StoredClass* known = type ? StoredClass::Find(type) : nullptr;
    // Stops both a value without a type description and a class that wasn't added, since the
    // reader couldn't find its name again.
    if (!known) Fail(Engine::TypeName(record.Kind()) + " has no name for stored files");
    Members members;
    for (const Engine::Field* field : type->Fields()) {
      members.emplace_back(field->Name, field->Get(const_cast<void*>(record.Data())));
    }
    WriteClass(id, known->Name, true, members);
  }

  void WriteClass(int32_t id, std::string_view name, bool isOurs, const Members& members) {
    std::string layout(name);  // objects of a class whose members have the same types share one description
    // An int adds the character 8 and a text 0, so objects that differ in a member's type get
    // separate descriptions. Sharing one would make the reader take the member's bytes for the
    // wrong type.
    for (const auto& [member, value] : members) layout += char(TypeOf(value).Type);
    auto [known, isNew] = _layouts.try_emplace(layout, id);
    if (isNew) {
      WriteNumber(isOurs ? Record::ClassWithMembersAndTypes : Record::SystemClassWithMembersAndTypes);
      WriteNumber(id);
      WriteText(name);
      WriteNumber(int32_t(members.size()));
      for (const auto& [member, value] : members) WriteText(member);
      // ReadLayout expects all kinds first and then the primitive types, so these loops can't be
      // merged.
      for (const auto& [member, value] : members) {
        WriteNumber(TypeOf(value).Type == Primitive::None ? Kind::Object : Kind::Primitive);
      }
      for (const auto& [member, value] : members) {
        if (Primitive type = TypeOf(value).Type; type != Primitive::None) WriteNumber(type);
      }
      if (isOurs) WriteNumber(_libraryId);
    } else {
      WriteNumber(Record::ClassWithId);
      WriteNumber(id);
      // The number of the first object with this layout, whose record holds the description. It
      // comes earlier in the data, as ReadClass requires.
      WriteNumber(known->second);
    }
    for (const auto& [member, value] : members) {
      // Must make the same choice as the kinds above: a primitive goes without a record because
      // the description already states its type.
      if (TypeOf(value).Type == Primitive::None) {
        WriteValue(value);
      } else {
        WritePrimitive(std::get<Any>(value));
      }
    }
  }
  static PrimitiveForm TypeOf(const Value& value) {
    const Any* plain = std::get_if<Any>(&value);
    // A reference has no primitive form and is described as an object.
    return plain ? FormOf(*plain) : PrimitiveForm();
  }

  Engine::Bytes _bytes;
  std::deque<Waiting> _waiting;  // referred to, not written yet
  std::unordered_map<std::string, int32_t> _layouts;
  int32_t _lastId = _libraryId;
  int32_t _depth = 0;
};
}  // namespace

// A new writer for each call, because numbers, layouts and bytes belong to one object graph.
Engine::Bytes BinaryObjects::Write(const Any& root) { return ObjectWriter().Write(root); }

Any BinaryObjects::Read(std::span<const uint8_t> bytes) { return ObjectReader(bytes).Read(); }

}  // namespace Quib
