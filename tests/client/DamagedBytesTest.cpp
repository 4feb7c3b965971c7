// Tests the reader with invalid data: it must return a record or throw, and use no more memory than the data justify.
#include <gtest/gtest.h>
#include <malloc.h>

#include "protocol/envelope.h"
#include "protocol/game_models.h"
#include "protocol/quests.h"
#include "protocol/saved_teams.h"
#include "protocol/values.h"
#include "tests/client/RandomRecord.h"
#include "tests/client/StandardRecords.h"

using namespace Quib::Client;

static std::atomic<size_t> largestAllocation, allocated, maxAllocated;

void* operator new(size_t size) {
  if (size > largestAllocation) largestAllocation = size;
  void* memory = std::malloc(size);
  if (!memory) throw std::bad_alloc();
  if ((allocated += malloc_usable_size(memory)) > maxAllocated) maxAllocated = size_t(allocated);
  return memory;
}
void operator delete(void* memory) noexcept {
  allocated -= malloc_usable_size(memory);
  std::free(memory);
}
void operator delete(void* memory, size_t) noexcept { operator delete(memory); }

namespace {

constexpr WireFormat _formats[] = {WireFormat::Compact, WireFormat::Binary};

bool IsReadable(const RecordTable& table, const Engine::Bytes& bytes, WireFormat format) {
  std::unique_ptr<TBase> record(table.Make());
  try {
    // Copied to a separate allocation, so that address checks detect any access beyond the end.
    auto exact = std::make_unique<uint8_t[]>(bytes.size());
    std::copy(bytes.begin(), bytes.end(), exact.get());
    ThriftConvert::Read({exact.get(), bytes.size()}, *record, format);
    record->ToString();
    return true;
  } catch (const Engine::SerializationError&) { return false; }
}

// Returns `levels` nested records in an unknown field, including the outermost one.
Engine::Bytes Nest(size_t levels, WireFormat format) {
  Engine::Bytes bytes;
  for (size_t i = 1; i < levels; ++i) {
    format == WireFormat::Compact ? bytes.push_back(0xfc) : void(bytes.insert(bytes.end(), {12, 0, 99}));
  }
  bytes.resize(bytes.size() + levels);
  return bytes;
}

}  // namespace

TEST(DamagedBytes, DamagedBytesEndInARecordOrAnError) {
  const int rounds = std::getenv("LONG_RUNS") ? 400 : 4;
  RandomRecord random(11);
  int readable = 0, unreadable = 0;
  for (int round = 0; round < rounds; ++round) {
    for (const StandardRecord& kind : StandardRecords()) {
      std::unique_ptr<TBase> record(kind.Table->Make());
      random.Fill(*record);
      for (WireFormat format : _formats) {
        Engine::Bytes bytes = ThriftConvert::SerializeObject(*record, format);
        for (int64_t damage = random.Below(4); damage >= 0; --damage) {
          auto place = size_t(random.Below(int64_t(bytes.size())));
          switch (random.Below(4)) {
            case 0:
              bytes[place] ^= uint8_t(1 << random.Below(8));
              break;
            case 1:
              bytes[place] = random.Below(2) ? 0xff : 0x7f;
              break;
            case 2:
              bytes.insert(bytes.begin() + std::ptrdiff_t(place), uint8_t(random.Below(256)));
              break;
            default:
              if (bytes.size() > 1) bytes.erase(bytes.begin() + std::ptrdiff_t(place));
          }
        }
        ++(IsReadable(*kind.Table, bytes, format) ? readable : unreadable);
      }
    }
  }
  EXPECT_GT(readable, 100 * rounds);
  EXPECT_GT(unreadable, 100 * rounds);
}

TEST(DamagedBytes, TruncatedBytesAreRejected) {
  RandomRecord random(5);
  auto catalogue = random.Make<TListModelsResponse>();
  for (WireFormat format : _formats) {
    Engine::Bytes bytes = ThriftConvert::SerializeObject(catalogue, format);
    for (size_t size = 0; size < bytes.size(); size += 1 + bytes.size() / 500) {
      EXPECT_THROW(ThriftConvert::DeserializeObject<TListModelsResponse>(std::span(bytes).first(size), format),
                   DataEndsEarlyError);
    }
  }
}

TEST(DamagedBytes, RecordsNestedTooDeeplyAreRejected) {
  for (WireFormat format : _formats) {
    EXPECT_NO_THROW(ThriftConvert::DeserializeObject<TString>(Nest(64, format), format));
    EXPECT_THROW(ThriftConvert::DeserializeObject<TString>(Nest(65, format), format), DepthLimitError);
    EXPECT_THROW(ThriftConvert::DeserializeObject<TString>(Nest(1000000, format), format), DepthLimitError);
  }
  // Nested lists count as levels, too.
  Engine::Bytes lists(100000, 0x19);
  EXPECT_THROW(ThriftConvert::DeserializeObject<TInteger>(lists), DepthLimitError);
}

// A proxy or a hotel's network may respond in place of the server, with status 200.
TEST(DamagedBytes, AWebPageIsNotAcceptedAsAResponse) {
  for (std::string page : {" <!DOCTYPE html>", "Please log in", "<html>"}) {
    page.resize(200, 'p');
    const std::span bytes(reinterpret_cast<const uint8_t*>(page.data()), page.size());
    EXPECT_THROW(ThriftConvert::DeserializeObject<TResponseWrapper>(bytes), Engine::SerializationError) << page;
  }
}

// The count in a container's header may be wrong.
TEST(DamagedBytes, AWrongCountDoesNotExhaustTheMemory) {
  // Two billion records; then as many as there are bytes, none of which is a valid record.
  Engine::Bytes huge{0x29, 0xfc, 0xff, 0xff, 0xff, 0xff, 0x07, 0x00};
  EXPECT_THROW(ThriftConvert::DeserializeObject<TGetQuestsResponse>(huge), DataEndsEarlyError);
  Engine::Bytes many{0x29, 0xfc, 0xc0, 0x84, 0x3d};
  many.resize(1000000 + many.size(), 0x18);
  largestAllocation = 0;
  EXPECT_THROW(ThriftConvert::DeserializeObject<TGetQuestsResponse>(many), Engine::SerializationError);
  EXPECT_LT(largestAllocation, many.size());
}

// A few megabytes of empty records would need gigabytes of memory.
TEST(DamagedBytes, CollectionsOfEmptyRecordsAreLimited) {
  struct Case {
    const char* Name;
    const RecordTable& Table;
    Engine::Bytes Start;  // header of the field; for lists also the element type
    std::function<void(Engine::Bytes& bytes, uint32_t element)> Add;
    uint32_t Count;
  };
  const Case cases[] = {
      {"a list", TGetQuestsResponse::Own, {0x29, 0xfc}, [](auto& bytes, uint32_t) { bytes.push_back(0); }, 3'000'000},
      {"records in records",
       TResponseWrapper::Own,
       {0x79, 0xfc},
       [](auto& bytes, uint32_t) { bytes.insert(bytes.end(), {0x1c, 0, 0x1c, 0, 0x1c, 0, 0}); },
       1'000'000},
      {"a map that is to be sorted",
       TCampaignTeams::Own,
       {0x1b},
       [](auto& bytes, uint32_t i) {
         bytes.insert(bytes.end(), {3, uint8_t(~i >> 16), uint8_t(~i >> 8), uint8_t(~i), 0});
       },
       2'000'000},
  };
  for (const Case& c : cases) {
    Engine::Bytes bytes = c.Start;
    for (uint32_t left = c.Count; left > 0; left >>= 7)
      bytes.push_back(uint8_t((left & 0x7f) | (left > 0x7f ? 0x80 : 0)));
    if (c.Start.size() == 1) bytes.push_back(0x8c);  // texts to records
    for (uint32_t i = 0; i < c.Count; ++i) c.Add(bytes, i);
    bytes.push_back(0);
    const size_t before = maxAllocated = size_t(allocated);
    const std::unique_ptr<TBase> record(c.Table.Make());
    EXPECT_THROW(ThriftConvert::Read(bytes, *record, WireFormat::Compact), Engine::SerializationError) << c.Name;
    EXPECT_LT(maxAllocated - before, MaxElementBytes * 5 / 4) << c.Name;
  }
}
