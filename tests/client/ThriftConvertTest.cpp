// Compares the serialisation of records with that of the standard Thrift compiler for the same schema.
#include <gtest/gtest.h>

#include "protocol/account.h"
#include "protocol/campaign_lists.h"
#include "protocol/consumables.h"
#include "protocol/quests.h"
#include "protocol/values.h"
#include "tests/client/RandomRecord.h"
#include "tests/client/StandardRecords.h"

using namespace Quib::Client;
using apache::thrift::protocol::TProtocol;
using apache::thrift::protocol::TType;
using apache::thrift::transport::TMemoryBuffer;

namespace {

constexpr WireFormat _formats[] = {WireFormat::Compact, WireFormat::Binary};

Engine::Bytes BytesOf(TMemoryBuffer& buffer) {
  uint8_t* start;
  uint32_t count;
  buffer.getBuffer(&start, &count);
  return {start, start + count};
}

std::unique_ptr<TBase> ReadAs(const RecordTable& table, const Engine::Bytes& bytes, WireFormat format) {
  std::unique_ptr<TBase> record(table.Make());
  ThriftConvert::Read(bytes, *record, format);
  return record;
}

// Copies a serialised record and inserts data that a newer server might send: unknown fields, and known fields with
// another type.
struct ForeignFields {
  RandomRecord& Random;
  TProtocol &From, &To;

  void CopyRecord(const RecordTable* table) {
    std::string name;
    From.readStructBegin(name);
    To.writeStructBegin("");
    for (;;) {
      TType type;
      int16_t id;
      From.readFieldBegin(name, type, id);
      while (Random.Below(3) == 0) AddForeign(table);
      if (type == apache::thrift::protocol::T_STOP) break;
      To.writeFieldBegin("", type, id);
      CopyValue(type, nullptr);
      To.writeFieldEnd();
      From.readFieldEnd();
    }
    To.writeFieldStop();
    To.writeStructEnd();
    From.readStructEnd();
  }

  void AddForeign(const RecordTable* table) {
    using namespace apache::thrift::protocol;
    static constexpr TType types[] = {T_BOOL,   T_BYTE,   T_I16,  T_I32, T_I64, T_DOUBLE,
                                      T_STRING, T_STRUCT, T_LIST, T_SET, T_MAP};
    TType type = types[Random.Below(std::size(types))];
    auto id = int16_t(1000 + Random.Below(30000));
    if (table && table->FieldCount && Random.Below(2)) {
      const FieldEntry& field = table->Fields[Random.Below(table->FieldCount)];
      type = field.Type == WireType::Text ? T_LIST : T_STRING;
      id = field.Id;
    }
    To.writeFieldBegin("", type, id);
    WriteAny(type, 1);
    To.writeFieldEnd();
  }

  void WriteAny(TType type, int level) {
    using namespace apache::thrift::protocol;
    static constexpr TType types[] = {T_BOOL, T_BYTE, T_I32, T_DOUBLE, T_STRING, T_STRUCT, T_LIST, T_MAP};
    auto any = [&] { return types[Random.Below(level < 4 ? std::size(types) : 5)]; };
    auto count = uint32_t(Random.Below(20));
    switch (type) {
      case T_BOOL:
        To.writeBool(Random.Below(2));
        break;
      case T_BYTE:
        To.writeByte(int8_t(Random.Integer()));
        break;
      case T_I16:
        To.writeI16(int16_t(Random.Integer()));
        break;
      case T_I32:
        To.writeI32(int32_t(Random.Integer()));
        break;
      case T_I64:
        To.writeI64(Random.Integer());
        break;
      case T_DOUBLE:
        To.writeDouble(Random.Number());
        break;
      case T_STRING:
        To.writeString(Random.Text());
        break;
      case T_STRUCT:
        To.writeStructBegin("");
        for (int16_t id = 1; id < 4; ++id) {
          TType field = any();
          To.writeFieldBegin("", field, int16_t(id * 9));
          WriteAny(field, level + 1);
          To.writeFieldEnd();
        }
        To.writeFieldStop();
        To.writeStructEnd();
        break;
      case T_MAP: {
        TType key = any(), value = any();
        To.writeMapBegin(key, value, count / 4);
        for (uint32_t i = 0; i < count / 4; ++i) WriteAny(key, level + 1), WriteAny(value, level + 1);
        To.writeMapEnd();
        break;
      }
      default: {
        TType element = any();
        type == T_SET ? To.writeSetBegin(element, count) : To.writeListBegin(element, count);
        for (uint32_t i = 0; i < count; ++i) WriteAny(element, level + 1);
        type == T_SET ? To.writeSetEnd() : To.writeListEnd();
      }
    }
  }

  void CopyValue(TType type, const RecordTable* table) {
    using namespace apache::thrift::protocol;
    uint32_t count;
    switch (type) {
      case T_BOOL: {
        bool value;
        From.readBool(value);
        To.writeBool(value);
        break;
      }
      case T_BYTE: {
        int8_t value;
        From.readByte(value);
        To.writeByte(value);
        break;
      }
      case T_I16: {
        int16_t value;
        From.readI16(value);
        To.writeI16(value);
        break;
      }
      case T_I32: {
        int32_t value;
        From.readI32(value);
        To.writeI32(value);
        break;
      }
      case T_I64: {
        int64_t value;
        From.readI64(value);
        To.writeI64(value);
        break;
      }
      case T_DOUBLE: {
        double value;
        From.readDouble(value);
        To.writeDouble(value);
        break;
      }
      case T_STRING: {
        std::string value;
        From.readBinary(value);
        To.writeBinary(value);
        break;
      }
      case T_STRUCT:
        CopyRecord(table);
        break;
      case T_MAP: {
        TType key, value;
        From.readMapBegin(key, value, count);
        To.writeMapBegin(key, value, count);
        for (; count; --count) CopyValue(key, nullptr), CopyValue(value, nullptr);
        break;
      }
      default: {
        TType element;
        type == T_SET ? From.readSetBegin(element, count) : From.readListBegin(element, count);
        type == T_SET ? To.writeSetBegin(element, count) : To.writeListBegin(element, count);
        for (; count; --count) CopyValue(element, nullptr);
      }
    }
  }
};

}  // namespace

TEST(ThriftConvert, BytesMatchThoseOfTheStandardCode) {
  ASSERT_GT(StandardRecords().size(), 900u);
  for (uint64_t seed = 0; seed < 6; ++seed) {
    RandomRecord random(seed);
    random.Density = double(seed + 1) / 6;
    for (const StandardRecord& kind : StandardRecords()) {
      SCOPED_TRACE(testing::Message() << kind.Table->Name << ", seed " << seed);
      std::unique_ptr<TBase> record(kind.Table->Make());
      random.Fill(*record);
      for (WireFormat format : _formats) {
        Engine::Bytes ours = ThriftConvert::SerializeObject(*record, format);
        auto buffer = std::make_shared<TMemoryBuffer>();
        ASSERT_NO_THROW(kind.Pass(*OpenStandard(ours, format), *OpenStandard(buffer, format)));
        Engine::Bytes theirs = BytesOf(*buffer);
        ASSERT_EQ(theirs.size(), ours.size());
        ASSERT_EQ(ThriftConvert::SerializeObject(*ReadAs(*kind.Table, theirs, format), format), ours);

        auto mixed = std::make_shared<TMemoryBuffer>();
        ForeignFields{random, *OpenStandard(theirs, format), *OpenStandard(mixed, format)}.CopyRecord(kind.Table);
        ASSERT_EQ(ThriftConvert::SerializeObject(*ReadAs(*kind.Table, BytesOf(*mixed), format), format), ours);
      }
    }
  }
}

TEST(ThriftConvert, AnEmptyRecordIsOneByte) {
  for (WireFormat format : _formats) {
    Engine::Bytes bytes = ThriftConvert::SerializeObject(TString(), format);
    EXPECT_EQ(bytes, Engine::Bytes{0});
    EXPECT_FALSE(ThriftConvert::DeserializeObject<TString>(bytes, format)->Value.IsSet());
    EXPECT_THROW(ThriftConvert::DeserializeObject<TString>({}, format), DataEndsEarlyError);
  }
  EXPECT_TRUE(ThriftConvert::SerializeObject(nullptr).empty());
}

TEST(ThriftConvert, TheLastOfRepeatedValuesIsKept) {
  // The list of seen quests and the time, both twice.
  Engine::Bytes bytes{0x2a, 0x28, 1, 'a', 1, 'b', 0x0a, 4, 0x18, 1, 'c', 0x06, 2, 2, 0x06, 2, 4, 0};
  auto request = ThriftConvert::DeserializeObject<TGetQuestsRequest>(bytes);
  EXPECT_EQ(request->QuestsSeen, SortedSet<std::string>{"c"});
  EXPECT_EQ(request->ModifiedSince, 2);
  // A map with one key twice.
  auto socials = ThriftConvert::DeserializeObject<TListSocialProfilesResponse>(
      Engine::Bytes{0x2b, 2, 0x58, 4, 1, 'x', 4, 1, 'y', 0});
  EXPECT_EQ(socials->ConnectedProfileIds.size(), 1u);
  EXPECT_EQ(socials->ConnectedProfileIds.at(TEIntegrationType::FACEBOOK), "y");
}

TEST(ThriftConvert, AListWithTheWrongElementTypeIsIgnored) {
  // A list of texts where numbers are expected, after a valid one; then a text that must still be read.
  Engine::Bytes bytes{0x19, 0x15, 4, 0x09, 2, 0x28, 1, 'a', 0, 0x1b, 1, 0x58, 2, 1, 'x', 0};
  auto response = ThriftConvert::DeserializeObject<TListSocialProfilesResponse>(bytes);
  EXPECT_EQ(response->ConnectedProfiles, std::vector<TEIntegrationType>{TEIntegrationType::FACEBOOK});
  EXPECT_EQ(response->ConnectedProfileIds.at(TEIntegrationType::GOOGLE_PLAY), "x");
}
