/*
 * Writes a table's schema as FlatBuffers text and lets the FlatBuffers parser turn the JSON rows
 * into binary with it.
 */
#include "tables/builder/TableCompiler.h"

#include <flatbuffers/idl.h>

#include "engine/base/Error.h"
#include "engine/base/Text.h"

namespace Table {

std::string SchemaText(const TBL::Schema& schema) {
    // Indexed by the number of a column's Kind, so the order must follow that enum.
    static constexpr const char* TYPES[] = {"int", "long", "float", "double", "bool", "string"};
    std::string columns;
    for (const TBL::Column& column : schema.columns)
        columns += Text::Format(column.isVector ? "{0}:[{1}];" : "{0}:{1};", column.name,
                                TYPES[static_cast<int>(column.kind)]);
    // For a table Arms with one int column ID: table CArms {ID:int;} table Arms {Rows:[CArms];}
    // root_type Arms;
    return Text::Format("table C{0} {{{1}}} table {0} {{Rows:[C{0}];}} root_type {0};", schema.name, columns);
}

std::string CompileTable(const TBL::Schema& schema, const std::string& json) {
    flatbuffers::IDLOptions options;
    options.no_warnings = true;
    flatbuffers::Parser parser(options);
    // The schema must be parsed first, since the JSON is read against its root type.
    if (!parser.Parse(SchemaText(schema).c_str()) || !parser.ParseJson(json.c_str()))
        throw GameError(Text::Format("{0}.json:{1}", schema.name, parser.error_));
    // The bytes are copied out because the builder's memory ends with the parser.
    return {reinterpret_cast<const char*>(parser.builder_.GetBufferPointer()), parser.builder_.GetSize()};
}

}  // namespace Table
