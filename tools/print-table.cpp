// Shows what a built table set holds, read from the same files that a client downloads.
#include <iostream>

#include "engine/base/Service.h"
#include "tables/builder/Cells.h"
#include "tables/store/TableSet.h"

namespace {

// Prints a built table set from its folder. Run takes the options off the front of the words,
// reads the whole set and then lets PrintTables list it or PrintRows show one table. Both write to
// the standard output, while errors go to the error stream.
constexpr char USAGE[] = R"(usage: print-table [--language CODE | --folder FOLDER] [TABLE [KEY...]]
  print-table                                  every table with its version and number of rows
  print-table Arms                             all rows of a table, one a line
  print-table Arms 1001 1002                   some rows
  print-table --language KO UIText UI_ETC_011  a text
)";

void PrintTables(const TBL::Version& set) {
    for (const auto& [name, item] : set)
        std::cout << Text::Format("{0,-22} version {1,-4} {2,6} rows\n", name, item.version,
                                  item.buf ? item.buf->RowsLength() : 0);
}

void PrintRows(const TBL::Version& set, const std::string& name, std::span<const std::string> keys) {
    const auto table = set.GetOr(name).buf;
    if (!table) throw GameError("there is no table " + name);
    // Files the rows under the text of their keys, because that is the form in which keys come
    // from the command line.
    OrderedMap<std::string, TBL::Row> rows;
    for (int j = 0; j < table->RowsLength(); ++j)
        rows.Set(Table::KeyText(table->schema, table->Rows(j)), table->Rows(j));
    // Without keys it prints all rows; otherwise those named, in the order given.
    for (const std::string& key : keys.empty() ? rows.Keys() : std::vector(keys.begin(), keys.end()))
        std::cout << Table::RowText(table->schema, rows.At(key)) << '\n';
}

int Run(std::span<const std::string> words) {
    std::string folder = Table::TableFolder(Table::BuiltContentRoot(), Table::BUILT_BRANCH, "EN");
    // Each option takes two words, itself and its value, and both are cut off. If several are
    // given, the last one decides the folder.
    for (; !words.empty() && words[0].starts_with("-"); words = words.subspan(2)) {
        if (words.size() < 2 || (words[0] != "--language" && words[0] != "--folder")) {
            std::cerr << USAGE;
            return 2;
        }
        folder = words[0] == "--folder" ? words[1]
                                        : Table::TableFolder(Table::BuiltContentRoot(), Table::BUILT_BRANCH, words[1]);
    }
    const TBL::Version set = Table::ReadTableSet(folder);
    words.empty() ? PrintTables(set) : PrintRows(set, words[0], words.subspan(1));
    return 0;
}

}  // namespace

int main(int argc, char** argv) {
    // Stays 1 when Run throws. The exception is caught here so that the services are ended in
    // either case.
    int status = 1;
    try {
        status = Run(std::vector<std::string>(argv + 1, argv + argc));
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
    }
    Services::EndAll();
    return status;
}
