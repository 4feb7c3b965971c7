#pragma once

#include <random>

#include "client/RecordTable.h"
#include "engine/core/Type.h"

// Fills records of any type with random values.
struct RandomRecord {
  explicit RandomRecord(uint64_t seed) : _engine(seed) {}

  double Density = 0.7;  // the share of the fields that are set
  // If true, all records of a type have the same fields set, with values of similar length, like a real catalogue.
  bool IsRegular = false;
  size_t MaxElements = 4;
  size_t MaxLetters = 24;
  int MaxLevels = 5;

  template <class T>
  T Make() {
    T record;
    Fill(record);
    return record;
  }

  void Fill(Quib::Client::TBase& record, int level = 1) {
    using namespace Quib::Client;
    char* start = reinterpret_cast<char*>(&record);
    for (const FieldEntry& field : record.Table()) {
      _habit = IsRegular ? std::hash<std::string_view>()(field.Name) + size_t(field.Id) : 0;
      double chance = IsRegular ? double(_habit % 997) / 997 : Number();
      if (chance > Density || (level == MaxLevels && field.Type >= WireType::Record)) continue;
      if (field.Type == WireType::Record) {
        TBase*& nested = FieldAccess::Record(*reinterpret_cast<NestedBase*>(start + field.Offset));
        delete std::exchange(nested, field.Kind->Record->Make());
        Fill(*nested, level + 1);
      } else {
        FillValue(*field.Kind, start + field.Offset, level);
      }
      start[field.FlagOffset] = true;
    }
  }

  int64_t Below(int64_t limit) { return int64_t(_engine() % uint64_t(limit)); }
  double Number() { return double(_engine() >> 11) / double(1ull << 53); }
  int64_t Integer() {  // of any size, but often small
    return int64_t(_engine()) >> (IsRegular ? 32 + _habit % 31 : _engine() % 64);
  }
  std::string Text() {
    size_t length = IsRegular ? _habit % MaxLetters + size_t(Below(4)) : size_t(Below(int64_t(MaxLetters) + 1));
    std::string text(length, ' ');
    for (char& letter : text) letter = "abcdefghijklmnopqrstuvwxyz_0123456789"[Below(37)];
    return text;
  }

 private:
  void FillValue(const Quib::Client::ValueKind& kind, char* place, int level) {
    using namespace Quib::Client;
    switch (kind.Type) {
      case WireType::None:
        break;
      case WireType::Flag:
        *reinterpret_cast<bool*>(place) = Below(2);
        break;
      case WireType::Byte:
        *reinterpret_cast<int8_t*>(place) = int8_t(Integer());
        break;
      case WireType::I16:
        *reinterpret_cast<int16_t*>(place) = int16_t(Integer());
        break;
      case WireType::I32:
        *reinterpret_cast<int32_t*>(place) = kind.Names && Below(8) ? int32_t(Below(5)) : int32_t(Integer());
        break;
      case WireType::I64:
        *reinterpret_cast<int64_t*>(place) = Integer();
        break;
      case WireType::Double:
        *reinterpret_cast<double*>(place) = double(Integer()) / 256;
        break;
      case WireType::Text: {
        std::string text = Text();
        if (kind.IsBytes) {
          reinterpret_cast<Engine::Bytes*>(place)->assign(text.begin(), text.end());
        } else {
          *reinterpret_cast<std::string*>(place) = text;
        }
        break;
      }
      case WireType::Record:
        Fill(*reinterpret_cast<TBase*>(place), level + 1);
        break;
      default: {
        const ContainerKind& held = *kind.Container;
        auto count = size_t(Below(int64_t(MaxElements) + 1));
        if (held.Key.Type == WireType::Record)
          count = std::min<size_t>(count, 1);  // the standard code doesn't support records as ordered keys
        char* element = held.Make(place, count);
        for (size_t i = 0; i < count; ++i, element += held.Stride) {
          if (kind.Type == WireType::Map) FillValue(held.Key, element, level);
          // In ascending order, since the standard code also sorts maps whose order is significant.
          if (held.Key.Type == WireType::Text)
            reinterpret_cast<std::string*>(element)->insert(0, 1, char('a' + i % 26));
          if (held.Key.Type == WireType::I32)
            *reinterpret_cast<int32_t*>(element) = int32_t(i) * 65536 + *reinterpret_cast<int32_t*>(element) % 30000;
          FillValue(held.Element, element + held.ElementOffset, level);
        }
        if (held.SortEntries) held.SortEntries(place);
      }
    }
  }

  std::mt19937_64 _engine;
  size_t _habit = 0;  // identifies the field being filled, so that a regular record gets similar values
};
