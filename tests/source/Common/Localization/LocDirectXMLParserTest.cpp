/*
 * Parses a small export with English as the default language and French as the wanted one, and
 * checks which table each text lands in.
 */
#include "source/Common/Localization/Unused/LocDirectXMLParser.h"

#include <gtest/gtest.h>

#include "engine/core/Error.h"

using namespace Quib;

TEST(LocDirectXMLParserTest, MissingTranslationsUseTheDefaultLanguage) {
  auto [other, own] =
      LocDirectXMLParser::Parse(R"(<?xml version="1.0"?><Export><identifierName>none</identifierName><Strings>
    <String><identifierName>title</identifierName>
      <texts><text language="enUS">Shop</text><text language="frFR">Boutique &amp; Co</text></texts></String>
    <String><text language="enUS">Buy</text><identifierName>buy</identifierName><text language="frFR"></text></String>
    <String><identifierName>sell</identifierName><text>Lost</text><text language="deDE">Verkaufen</text></String>
    <String><text language="frFR">Sans nom</text></String></Strings></Export>)",
                                "en_US", "fr_FR");
  EXPECT_EQ(own, (LocDirectXMLParser::Texts{{"title", "Boutique & Co"}}));
  // The French text of "buy" is empty, so the English one is used. "sell" has neither and shows
  // its key. The entry without an identifier is dropped.
  EXPECT_EQ(other, (LocDirectXMLParser::Texts{{"buy", "Buy"}, {"sell", "sell"}}));
  // Unclosed elements are an error, not an empty result.
  EXPECT_THROW(LocDirectXMLParser::Parse("<Export><String>", "en_US", "fr_FR"), Engine::FormatError);
}
