/*
 * Reads the JSON sources of one language and lays its translations over the rows. The constructor
 * loads the single texts, ReadTable chooses between the language's own table file and the common
 * one, and Rows merges the two. Digest hashes the same inputs as raw text, without parsing the
 * table or merging, so even a change of spacing counts as a change.
 */
#include "tables/builder/TableSources.h"

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>
#include <filesystem>

#include "core/codec/Md5.h"
#include "tables/store/TableSet.h"

namespace Table {
namespace {

namespace json = boost::json;

json::object Parse(const std::string& text, std::string_view what) {
    json::error_code failure;
    json::value value = json::parse(text, failure);
    if (failure || !value.is_object())
        throw GameError(Text::Format("{0} is no JSON object: {1}", what, failure.message()));
    return std::move(value.get_object());
}

// Gives the key as the translations spell it: the number 1001 becomes "1001", a text stays without
// quotes, and a row without its key column counts as "0".
std::string KeyOf(const json::object& row, const TBL::Schema& schema) {
    const json::value* key = row.if_contains(schema.columns[0].name);
    return !key ? "0" : key->is_string() ? std::string(key->get_string()) : json::serialize(*key);
}

}  // namespace

TableSources::TableSources(std::string sourceFolder, std::string code)
    : folder(std::move(sourceFolder)), language(std::move(code)) {
    const std::string path = Text::Format("{0}/texts/Tables.{1}.json", folder, language);
    // The file is optional; without it, translations stays empty and Rows returns the table text
    // as it was read.
    if (!std::filesystem::exists(path)) return;
    for (const auto& [table, rows] : Parse(ReadWholeFile(path), path)) {
        // Thrown here because Rows looks up known tables only and would pass over a misspelled
        // name in silence.
        if (!TBL::Schema::Find(table)) throw GameError(path + " names the unknown table " + std::string(table));
        translations.Set(std::string(table), json::serialize(rows));
    }
}

std::vector<std::string> TableSources::Languages(const std::string& folder) {
    const json::object table = Parse(ReadWholeFile(folder + "/Language.json"), "Language.json");
    std::vector<std::string> codes;
    for (const json::value& row : table.at("Rows").as_array()) codes.emplace_back(row.at("CountryCode").as_string());
    return codes;
}

std::string TableSources::Digest(const TBL::Schema& schema) const {
    return Md5::Hex(ReadTable(schema) + translations.GetOr(std::string(schema.name)));
}

std::string TableSources::Rows(const TBL::Schema& schema) const {
    const std::string* translated = translations.Find(std::string(schema.name));
    if (!translated) return ReadTable(schema);

    json::object table = Parse(ReadTable(schema), schema.name);
    json::object textsByKey = Parse(*translated, schema.name);
    for (json::value& row : table.at("Rows").as_array()) {
        const auto texts = textsByKey.find(KeyOf(row.as_object(), schema));
        if (texts == textsByKey.end()) continue;
        // Only the named columns are replaced or added; the row's other columns keep their values.
        for (const auto& [column, text] : texts->value().as_object()) row.as_object()[column] = text;
        // Used entries are removed, so what is left after the loop names rows that do not exist. A
        // second row with the same key would find no texts.
        textsByKey.erase(texts);
    }
    if (!textsByKey.empty())
        throw GameError(Text::Format("Tables.{0}.json: {1} has no row {2}", language, schema.name,
                                     std::string(textsByKey.begin()->key())));
    return json::serialize(table);
}

std::string TableSources::ReadTable(const TBL::Schema& schema) const {
    // The language's own file replaces the common table as a whole; single texts are still laid
    // over it in Rows.
    const std::string own = Text::Format("{0}/texts/{1}.{2}.json", folder, schema.name, language);
    return ReadWholeFile(std::filesystem::exists(own) ? own : Text::Format("{0}/{1}.json", folder, schema.name));
}

}  // namespace Table
