#include <bit>

#include "client/RecordTable.h"
#include "client/ThriftConvert.h"
#include "client/WireFormats.h"

namespace Quib::Client {

namespace {

[[noreturn, gnu::noinline, gnu::cold]] void ThrowEnd() { throw DataEndsEarlyError("the data ends early"); }
[[noreturn, gnu::noinline, gnu::cold]] void ThrowDepth() { throw DepthLimitError("more than 64 levels"); }
[[noreturn, gnu::noinline, gnu::cold]] void ThrowDamaged(const char* what) { throw Engine::SerializationError(what); }

struct FieldHeader {
  WireType Type;  // None: end of the record
  int16_t Id;
};
struct ContainerHeader {
  uint32_t Count;
  WireType Key, Element;
};

// The remaining bytes.
struct Input {
  const uint8_t* At;
  const uint8_t* End;

  size_t Left() const { return size_t(End - At); }
  uint8_t Byte() {
    if (At == End) ThrowEnd();
    return *At++;
  }
  const uint8_t* Take(size_t count) {
    if (count > Left()) ThrowEnd();
    const uint8_t* start = At;
    At += count;
    return start;
  }
};

struct CompactInput : Input {
  bool LastFlag = false;  // the value of a boolean field is part of its header

  uint64_t Varint() {
    if (At != End && *At < 0x80) return *At++;
    return LongVarint();
  }
  [[gnu::noinline]] uint64_t LongVarint() {
    uint64_t value = 0;
    for (int shift = 0; shift < 70; shift += 7) {
      uint8_t byte = Byte();
      value |= uint64_t(byte & 0x7f) << shift;
      if (byte < 0x80) return value;
    }
    ThrowDamaged("a number longer than 64 bits");
  }
  int64_t Integer(size_t) {
    uint64_t value = Varint();
    return int64_t(value >> 1) ^ -int64_t(value & 1);
  }
  double Double() {
    uint64_t bits;
    std::memcpy(&bits, Take(8), 8);
    return std::bit_cast<double>(bits);
  }
  bool Flag() { return Byte() == CompactTrue; }
  bool FieldFlag() { return LastFlag; }
  uint32_t Length() {
    uint64_t length = Varint();
    if (length > Left()) ThrowEnd();
    return uint32_t(length);
  }
  static WireType Type(uint8_t code) {
    if (code >= std::size(CompactTypes) || (code && CompactTypes[code] == WireType::None))
      ThrowDamaged("an unknown type");
    return CompactTypes[code];
  }
  [[gnu::always_inline]] FieldHeader Field(int16_t last) {
    uint8_t header = Byte();
    if ((header & 0xf) == 0) {
      // A record ends with the byte 0. Another value here means text, such as the login page of a hotel's network.
      if (header != 0) ThrowDamaged("this is text, not a record");
      return {WireType::None, 0};
    }
    int16_t id = header >> 4 ? int16_t(last + (header >> 4)) : int16_t(Integer(2));
    LastFlag = (header & 0xf) == CompactTrue;
    return {Type(header & 0xf), id};
  }
  ContainerHeader List() {
    uint8_t header = Byte();
    uint32_t count = header >> 4;
    if (count == 15) count = Length();
    return {count, WireType::None, Type(header & 0xf)};
  }
  ContainerHeader Map() {
    uint32_t count = Length();
    if (count == 0) return {0, WireType::None, WireType::None};
    uint8_t types = Byte();
    return {count, Type(types >> 4), Type(types & 0xf)};
  }
  // Integers of 16 to 64 bits have the same encoding.
  static bool Fits(WireType written, WireType declared) {
    auto isInteger = [](WireType type) { return type >= WireType::I16 && type <= WireType::I64; };
    return written == declared || (isInteger(written) && isInteger(declared));
  }
};

struct BinaryInput : Input {
  int64_t Integer(size_t size) {
    const uint8_t* bytes = Take(size);
    uint64_t value = 0;
    for (size_t i = 0; i < size; ++i) value = value << 8 | bytes[i];
    return int64_t(value);
  }
  double Double() { return std::bit_cast<double>(Integer(8)); }
  bool Flag() { return Byte() != 0; }
  bool FieldFlag() { return Flag(); }
  uint32_t Length() {
    auto length = uint32_t(Integer(4));
    if (length > Left()) ThrowEnd();
    return length;
  }
  static WireType Type(uint8_t code) {
    if (code >= std::size(BinaryTypes) || (code && BinaryTypes[code] == WireType::None))
      ThrowDamaged("an unknown type");
    return BinaryTypes[code];
  }
  [[gnu::always_inline]] FieldHeader Field(int16_t) {
    uint8_t code = Byte();
    if (code == 0) return {WireType::None, 0};
    WireType type = Type(code);
    return {type, int16_t(Integer(2))};
  }
  ContainerHeader List() {
    WireType element = Type(Byte());
    return {Length(), WireType::None, element};
  }
  ContainerHeader Map() {
    WireType key = Type(Byte()), element = Type(Byte());
    return {Length(), key, element};
  }
  static bool Fits(WireType written, WireType declared) { return written == declared; }
};

// Most texts are read into new strings. A short string owns no heap memory, so it can be constructed in place, which is
// much faster than an assignment.
inline void SetText(std::string& text, const char* letters, size_t count) {
  if (text.capacity() > std::string().capacity()) {
    text.assign(letters, count);
  } else {
    std::construct_at(&text, letters, count);
  }
}

template <class Format>
struct Reader {
  Format In;
  size_t Room;  // remaining bytes of memory for elements and nested records

  void TakeRoom(uint64_t size) {
    if (size > Room) ThrowDamaged("more elements than fit into the memory limit");
    Room -= size;
  }

  void Record(const RecordTable& table, TBase& record, int level) {
    if (level > MaxDepth) ThrowDepth();
    const FieldEntry* next = table.Fields;
    int16_t id = 0;
    for (;;) {
      FieldHeader header = In.Field(id);
      if (header.Type == WireType::None) return;
      // Fields are written in the order of their ids, so the next one is nearly always the current or a following
      // entry.
      if (header.Id < id) next = table.Fields;
      id = header.Id;
      while (next->Id < id) ++next;
      if (next->Id == id && next->Type == header.Type) {
        Field(*next, reinterpret_cast<char*>(&record), level);
      } else {
        Skip(header.Type, level, true);
      }
    }
  }

  void Field(const FieldEntry& field, char* record, int level) {
    char* place = record + field.Offset;
    if (field.Type == WireType::Flag) {
      *reinterpret_cast<bool*>(place) = In.FieldFlag();
    } else if (field.Type == WireType::Record) {
      TBase*& nested = FieldAccess::Record(*reinterpret_cast<NestedBase*>(place));
      delete std::exchange(nested, nullptr);
      TakeRoom(field.Kind->Record->Size);
      nested = field.Kind->Record->Make();
      record[field.FlagOffset] = true;
      Record(*field.Kind->Record, *nested, level + 1);
    } else if (!Value(*field.Kind, place, level)) {
      return;
    }
    record[field.FlagOffset] = true;
  }

  // Returns false if the container has another element type; the value is then unchanged.
  bool Value(const ValueKind& kind, char* place, int level) {
    switch (kind.Type) {
      case WireType::Flag:
        *reinterpret_cast<bool*>(place) = In.Flag();
        break;
      case WireType::Byte:
        *reinterpret_cast<int8_t*>(place) = int8_t(In.Byte());
        break;
      case WireType::I16:
        *reinterpret_cast<int16_t*>(place) = int16_t(In.Integer(2));
        break;
      case WireType::I32:
        *reinterpret_cast<int32_t*>(place) = int32_t(In.Integer(4));
        break;
      case WireType::I64:
        *reinterpret_cast<int64_t*>(place) = In.Integer(8);
        break;
      case WireType::Double:
        *reinterpret_cast<double*>(place) = In.Double();
        break;
      case WireType::Text: {
        uint32_t length = In.Length();
        const uint8_t* bytes = In.Take(length);
        if (kind.IsBytes) {
          reinterpret_cast<Engine::Bytes*>(place)->assign(bytes, bytes + length);
        } else {
          SetText(*reinterpret_cast<std::string*>(place), reinterpret_cast<const char*>(bytes), length);
        }
        break;
      }
      case WireType::Record:
        Record(*kind.Record, *reinterpret_cast<TBase*>(place), level + 1);
        break;
      default:
        return Container(kind, place, level);
    }
    return true;
  }

  ContainerHeader Start(WireType container) {
    bool isMap = container == WireType::Map;
    ContainerHeader header = isMap ? In.Map() : In.List();
    if (header.Count > In.Left()) ThrowEnd();  // each element has a byte at least
    if (header.Count && (header.Element == WireType::None || (isMap && header.Key == WireType::None))) {
      ThrowDamaged("elements without a type");
    }
    return header;
  }

  [[gnu::noinline]] bool Container(const ValueKind& kind, void* container, int level) {
    const ContainerKind& held = *kind.Container;
    bool isMap = kind.Type == WireType::Map;
    ContainerHeader header = Start(kind.Type);
    if (header.Count &&
        !(In.Fits(header.Element, held.Element.Type) && (!isMap || In.Fits(header.Key, held.Key.Type)))) {
      SkipElements(header, level);
      return false;
    }
    // The count may be wrong. If the elements would need more memory than there are bytes left, first check that all of
    // them exist.
    if (uint64_t(header.Count) * held.Stride > In.Left()) {
      Format start = In;
      SkipElements(header, level);
      In = start;
    }
    TakeRoom(uint64_t(header.Count) * held.Stride * (held.SortEntries ? 2 : 1));  // sorting needs twice the memory
    char* element = held.Make(container, header.Count);
    for (uint32_t i = 0; i < header.Count; ++i, element += held.Stride) {
      if (isMap) Value(held.Key, element, level);
      Value(held.Element, element + held.ElementOffset, level);
    }
    if (held.SortEntries) held.SortEntries(container);
    return true;
  }

  void Skip(WireType type, int level, bool isField = false) {
    switch (type) {
      case WireType::Flag:
        isField ? In.FieldFlag() : In.Flag();
        break;
      case WireType::Byte:
        In.Byte();
        break;
      case WireType::I16:
        In.Integer(2);
        break;
      case WireType::I32:
        In.Integer(4);
        break;
      case WireType::I64:
        In.Integer(8);
        break;
      case WireType::Double:
        In.Take(8);
        break;
      case WireType::Text:
        In.Take(In.Length());
        break;
      case WireType::Record: {
        if (++level > MaxDepth) ThrowDepth();
        FieldHeader header{WireType::None, 0};
        while ((header = In.Field(header.Id)).Type != WireType::None) Skip(header.Type, level, true);
        break;
      }
      case WireType::List:
      case WireType::Set:
      case WireType::Map:
        SkipElements(Start(type), level + 1);
        break;
      case WireType::None:
        break;
    }
  }

  void SkipElements(ContainerHeader header, int level) {
    if (level > MaxDepth) ThrowDepth();
    for (uint32_t i = 0; i < header.Count; ++i) {
      if (header.Key != WireType::None) Skip(header.Key, level);
      Skip(header.Element, level);
    }
  }
};

}  // namespace

template <class Format>
static size_t ReadAs(std::span<const uint8_t> bytes, TBase& record, size_t room) {
  Reader<Format> reader{{{bytes.data(), bytes.data() + bytes.size()}}, room};
  reader.Record(record.Table(), record, 1);
  return reader.Room;
}

size_t ThriftConvert::Read(std::span<const uint8_t> bytes, TBase& record, WireFormat format, size_t room) {
  return format == WireFormat::Compact ? ReadAs<CompactInput>(bytes, record, room)
                                       : ReadAs<BinaryInput>(bytes, record, room);
}

}  // namespace Quib::Client
