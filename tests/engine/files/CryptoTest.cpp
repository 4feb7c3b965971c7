#include "engine/files/Crypto.h"

#include <gtest/gtest.h>

#include "engine/core/Error.h"

using namespace Engine;

static Bytes Of(std::string_view text) { return {text.begin(), text.end()}; }

TEST(Crypto, ChecksumsAreCorrect) {
  EXPECT_EQ(Hex(Digest("md5", "abc")), "900150983cd24fb0d6963f7d28e17f72");
  EXPECT_EQ(Hex(Digest("sha1", "abc")), "a9993e364706816aba3e25717850c26c9cd0d89d");
  EXPECT_EQ(Hex(Digest("sha256", "")), "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855");
  EXPECT_EQ(Hex(Hmac("sha1", "key", "The quick brown fox jumps over the lazy dog")),
            "de7c9b85b8b78aa6bc8a7a36f70a90701c9db4d9");
  EXPECT_EQ(Hex(DeriveKey("password", Of("salt"), 2, 20)), "ea6c014dc72d6f8ccd1ed92ace1d41f0d8de8957");
  EXPECT_EQ(Crc32(Of("123456789")), 0xCBF43926);
  EXPECT_EQ(Crc32(Of("6789"), Crc32(Of("12345"))), 0xCBF43926);
  EXPECT_THROW(Digest("sha0", ""), ArgumentError);
}

TEST(Crypto, Base64SupportsBothAlphabets) {
  Bytes data{0xFB, 0xFF, 0xFE, 0x01};
  EXPECT_EQ(Base64(data), "+//+AQ==");
  EXPECT_EQ(Base64(data, true), "-__-AQ");
  for (const char* text : {"+//+AQ==", "-__-AQ", " +//+\nAQ = ="}) EXPECT_EQ(FromBase64(text), data) << text;
  EXPECT_EQ(FromBase64(Base64({})), Bytes());
  for (const char* text : {"A", "A=AA", "AA*A", "AAAAA"}) EXPECT_THROW(FromBase64(text), FormatError) << text;
}

TEST(Crypto, OnlyUnchangedEncryptedTextsCanBeDecrypted) {
  Bytes key = RandomBytes(32);
  Bytes encrypted = Encrypt(key, "secret");
  EXPECT_NE(encrypted, Encrypt(key, "secret"));
  EXPECT_EQ(Decrypt(key, encrypted), "secret");
  EXPECT_EQ(Decrypt(key, Encrypt(key, "")), "");
  EXPECT_THROW(Decrypt(RandomBytes(32), encrypted), SerializationError);
  encrypted.back() ^= 1;
  EXPECT_THROW(Decrypt(key, encrypted), SerializationError);
  EXPECT_THROW(Decrypt(key, Bytes(5)), SerializationError);
  EXPECT_THROW(Encrypt(Bytes(16), ""), ArgumentError);
}

TEST(Crypto, UuidsAreOfVersionFour) {
  std::string uuid = Uuid();
  ASSERT_EQ(uuid.size(), 36u);
  EXPECT_EQ(uuid[14], '4');
  EXPECT_NE(std::string("89ab").find(uuid[19]), std::string::npos);
  EXPECT_NE(Uuid(), uuid);
}
