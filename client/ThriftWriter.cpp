#include <bit>

#include "client/RecordTable.h"
#include "client/ThriftConvert.h"
#include "client/WireFormats.h"

namespace Quib::Client {

namespace {

// An output buffer that grows in separate blocks, so that growing copies nothing. Before writing a value, call Room:
// its default is enough for a header and any value except a text.
class Output {
 public:
  static constexpr size_t MaxValueBytes = 32;

  void Room(size_t count = MaxValueBytes) {
    if (size_t(_end - At) < count) Grow(count);
  }
  void Raw(const void* bytes, size_t count) {
    auto from = static_cast<const uint8_t*>(bytes);
    if (count >= 8 && count <= 16) {  // most texts have this length; avoids a call of memcpy for each
      std::memcpy(At, from, 8);
      std::memcpy(At + count - 8, from + count - 8, 8);
    } else if (count > 16 && count <= 32) {
      std::memcpy(At, from, 16);
      std::memcpy(At + count - 16, from + count - 16, 16);
    } else if (count > 0) {
      std::memcpy(At, from, count);
    }
    At += count;
  }
  Engine::Bytes All() const {
    Engine::Bytes all;
    size_t count = size_t(At - _start);
    for (const Piece& piece : _full) count += piece.Count;
    all.reserve(count);
    for (const Piece& piece : _full) all.insert(all.end(), piece.Start, piece.Start + piece.Count);
    all.insert(all.end(), _start, At);
    return all;
  }
  uint8_t* At = _first;

 private:
  struct Piece {
    const uint8_t* Start;
    size_t Count;
  };
  [[gnu::noinline]] void Grow(size_t count) {
    _full.push_back({_start, size_t(At - _start)});
    size_t size = std::max(count, std::min<size_t>(size_t(_end - _start) * 4, 1 << 20));
    _owned.push_back(std::make_unique_for_overwrite<uint8_t[]>(size));
    _start = At = _owned.back().get();
    _end = _start + size;
  }

  uint8_t _first[1024];
  uint8_t *_start = _first, *_end = _first + sizeof _first;
  std::vector<Piece> _full;
  std::vector<std::unique_ptr<uint8_t[]>> _owned;
};

struct CompactOutput : Output {
  static constexpr auto Codes = CodesOf(CompactTypes);

  void Varint(uint64_t value) {
    uint8_t* at = At;  // a local copy, since the compiler must assume that writing a byte may change At
    for (; value >= 0x80; value >>= 7) *at++ = uint8_t(value | 0x80);
    *at++ = uint8_t(value);
    At = at;
  }
  void Integer(int64_t value, size_t) { Varint(uint64_t(value) << 1 ^ uint64_t(value >> 63)); }
  void Double(double value) { Raw(&value, 8); }
  void Flag(bool value) { *At++ = value ? CompactTrue : CompactFalse; }
  void Length(size_t length) { Varint(length); }
  void Header(uint8_t code, int16_t id, int16_t last) {
    int step = id - last;
    if (step > 0 && step < 16) {
      *At++ = uint8_t(step << 4 | code);
    } else {
      *At++ = code;
      Integer(id, 2);
    }
  }
  void Field(WireType type, int16_t id, int16_t last) { Header(Codes[size_t(type)], id, last); }
  void FlagField(bool value, int16_t id, int16_t last) { Header(value ? CompactTrue : CompactFalse, id, last); }
  void List(size_t count, WireType element) {
    uint8_t code = Codes[size_t(element)];
    *At++ = uint8_t(std::min<size_t>(count, 15) << 4 | code);
    if (count >= 15) Varint(count);
  }
  void Map(size_t count, WireType key, WireType element) {
    Varint(count);
    if (count) *At++ = uint8_t(Codes[size_t(key)] << 4 | Codes[size_t(element)]);
  }
};

struct BinaryOutput : Output {
  static constexpr auto Codes = CodesOf(BinaryTypes);

  void Integer(int64_t value, size_t size) {
    uint8_t* at = At;
    for (size_t i = size; i-- > 0;) *at++ = uint8_t(value >> i * 8);
    At = at;
  }
  void Double(double value) { Integer(std::bit_cast<int64_t>(value), 8); }
  void Flag(bool value) { *At++ = value; }
  void Length(size_t length) { Integer(int64_t(length), 4); }
  void Field(WireType type, int16_t id, int16_t) {
    *At++ = Codes[size_t(type)];
    Integer(id, 2);
  }
  void FlagField(bool value, int16_t id, int16_t last) {
    Field(WireType::Flag, id, last);
    Flag(value);
  }
  void List(size_t count, WireType element) {
    *At++ = Codes[size_t(element)];
    Length(count);
  }
  void Map(size_t count, WireType key, WireType element) {
    *At++ = Codes[size_t(key)];
    List(count, element);
  }
};

template <class Format>
struct Writer {
  Format Out;

  void Record(const RecordTable& table, const TBase& record, int level) {
    if (level > MaxDepth) throw DepthLimitError("more than 64 levels");
    int16_t last = 0;
    for (const FieldEntry& field : table) {
      if (!FieldAccess::IsSet(field, record)) continue;
      Out.Room();
      const char* place = FieldAccess::At(record, field.Offset);
      if (field.Type == WireType::Flag) {
        Out.FlagField(*reinterpret_cast<const bool*>(place), field.Id, last);
      } else {
        Out.Field(field.Type, field.Id, last);
        if (field.Type == WireType::Record) {
          Record(*field.Kind->Record, *FieldAccess::Record(*reinterpret_cast<const NestedBase*>(place)), level + 1);
        } else {
          Value(*field.Kind, place, level);
        }
      }
      last = field.Id;
    }
    Out.Room();
    *Out.At++ = 0;
  }

  void Value(const ValueKind& kind, const char* place, int level) {
    switch (kind.Type) {
      case WireType::Flag:
        return Out.Flag(*reinterpret_cast<const bool*>(place));
      case WireType::Byte:
        *Out.At++ = *reinterpret_cast<const uint8_t*>(place);
        return;
      case WireType::I16:
        return Out.Integer(*reinterpret_cast<const int16_t*>(place), 2);
      case WireType::I32:
        return Out.Integer(*reinterpret_cast<const int32_t*>(place), 4);
      case WireType::I64:
        return Out.Integer(*reinterpret_cast<const int64_t*>(place), 8);
      case WireType::Double:
        return Out.Double(*reinterpret_cast<const double*>(place));
      case WireType::Text:
        return kind.IsBytes ? Text(*reinterpret_cast<const Engine::Bytes*>(place))
                            : Text(*reinterpret_cast<const std::string*>(place));
      case WireType::Record:
        return Record(*kind.Record, *reinterpret_cast<const TBase*>(place), level + 1);
      default:
        return Container(kind, place, level);
    }
  }

  template <class T>
  void Text(const T& text) {
    Out.Room(text.size() + Out.MaxValueBytes);
    Out.Length(text.size());
    Out.Raw(text.data(), text.size());
  }

  [[gnu::noinline]] void Container(const ValueKind& kind, const void* container, int level) {
    const ContainerKind& held = *kind.Container;
    auto [element, count] = held.Elements(container);
    bool isMap = kind.Type == WireType::Map;
    isMap ? Out.Map(count, held.Key.Type, held.Element.Type) : Out.List(count, held.Element.Type);
    for (; count; --count, element += held.Stride) {
      Out.Room();
      if (isMap) Value(held.Key, element, level);
      if (isMap) Out.Room();
      Value(held.Element, element + held.ElementOffset, level);
    }
  }
};

template <class Format>
Engine::Bytes Write(const TBase& record) {
  Writer<Format> writer;
  writer.Record(record.Table(), record, 1);
  return writer.Out.All();
}

}  // namespace

Engine::Bytes ThriftConvert::SerializeObject(const TBase& record, WireFormat format) {
  return format == WireFormat::Compact ? Write<CompactOutput>(record) : Write<BinaryOutput>(record);
}

}  // namespace Quib::Client
