/*
 * Takes every template resource through three tests: a check of its contents against the index, a
 * run as a preview with its sample data, and a click on each button that the preview holds. The
 * tests ask Resources for the list of templates, so a new template is covered without a change
 * here. Previews are made under one root and destroyed before the next one, and errors are
 * collected per template so that a failure names its source.
 */
#include <iostream>

#include "engine/audio/Audio.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/content/Preview.h"
#include "engine/content/Resources.h"
#include "engine/draw/UIRoot.h"
#include "engine/widgets/Button.h"
#include "tests/support/EngineTest.h"
#include "tests/support/TemplateCheck.h"
#include "ui/widgets/EffectSound.h"

namespace {

using AllTemplates = EngineTest;

// The rows are split at tabs, with the template in cell 0 and its words in cell 1. The heading and
// blank lines, such as the one after the last line break, are left out.
std::vector<std::vector<std::string>> IndexRows() {
    std::vector<std::vector<std::string>> rows;
    for (const std::string& line : Text::Split(Resources::Find(ResourceKind::TEXT, "templates/index")->Read(), '\n'))
        if (!line.empty() && !line.starts_with("template\t")) rows.push_back(Text::Split(line, '\t'));
    return rows;
}

TEST_F(AllTemplates, LoadWithoutFaultsAndHoldWhatTheIndexPromises) {
    std::map<std::string, std::set<std::string>> words;
    std::set<std::string> faults, missingClasses;
    for (const ResourceFile* file : Resources::List(ResourceKind::TEMPLATE)) {
        TemplateCheck check(file->name);
        faults.insert(check.faults.begin(), check.faults.end());
        missingClasses.merge(check.missingClasses);
        words[file->name] = std::move(check.words);
    }
    // With no templates listed, each word promised in the index would turn up below as a fault of
    // its own; this stops first.
    ASSERT_FALSE(words.empty());
    // A trailing "[]" in the index is dropped before the search, so "slot[]" is looked up as
    // "slot". For a template that does not exist, words[] makes an empty set, and all the words
    // promised for it become faults.
    for (const std::vector<std::string>& row : IndexRows())
        for (const std::string& word : Text::Words(row.at(1)))
            if (!words[row[0]].contains(Text::Replace(word, "[]", "")))
                faults.insert("templates/index.tsv: " + row[0] + " has no " + word);

    EXPECT_TRUE(faults.empty()) << Text::Join({faults.begin(), faults.end()}, "\n");
    // Only printed: a class without code does not fail the test.
    if (!missingClasses.empty())
        std::cout << "Classes that templates name and no code has: "
                  << Text::Join({missingClasses.begin(), missingClasses.end()}, " ") << "\n";
}

TEST_F(AllTemplates, RunAsPreviewsWithEachOfTheirSampleData) {
    std::vector<std::string> paths;
    for (const ResourceFile* file : Resources::List(ResourceKind::TEMPLATE)) {
        paths.push_back(file->name);
        // Slashes become underscores in the sample names: for the template "UI/Shop", the sample
        // "samples/UI_Shop.empty" adds the path "UI/Shop.empty". The plain path is in the list
        // too.
        const std::string variants = "samples/" + Text::Replace(file->name, "/", "_") + ".*";
        for (const ResourceFile* data : Resources::List(ResourceKind::TEXT, "samples"))
            if (const auto variant = MatchPath(variants, data->name))
                paths.push_back(file->name + "." + std::string(*variant));
    }

    Preview::UseSampleTexts();
    const Ref<Node> root = UIRoot::Create();
    for (const std::string& path : paths) {
        Guard(path, [&] {
            const Ref<Node> shown = Preview::Instantiate(path, root);
            // One step of the loop lets the template run, so errors that come after its creation
            // are seen as well.
            Loop::Step();
            shown->DestroyNow();
        });
        for (const std::string& error : TakeErrors()) ADD_FAILURE() << path << ": " << error;
    }
}

// Stands in for the real speaker and counts what is played. The counter is a reference because
// Audio takes ownership of the speaker, while the test must still read the number.
struct Ear : Speaker {
    explicit Ear(int& sounds) : sounds(sounds) {}

    void Play(int, const AudioClip&, float, float, bool) override { ++sounds; }
    void SetVolume(int, float) override {}
    void Stop(int) override {}

    int& sounds;
};

// Nor does a template name a sound that no file has.
TEST_F(AllTemplates, NoButtonIsSilent) {
    int sounds = 0, buttons = 0;
    Audio::Use(std::make_unique<Ear>(sounds));
    EffectSound::Inst();
    Preview::UseSampleTexts();
    const Ref<Node> root = UIRoot::Create();
    for (const ResourceFile* file : Resources::List(ResourceKind::TEMPLATE)) {
        // Cutting the raw file at its quotation marks yields each quoted text as a piece of its
        // own, wherever in the template it stands.
        for (const std::string& value : Text::Split(file->Read(), '"'))
            EXPECT_TRUE(!value.starts_with("Sound/") || Audio::Clip(value)) << file->name << " " << value;

        const Ref<Node> shown = Preview::Instantiate(file->name, root);
        for (const Ref<Button>& button : shown->GetAllBelow<Button>()) {
            // Moves real time on before each click, so that no two clicks fall at the same moment.
            Time::PassRealTime(1);
            const int before = sounds;
            // Raises the event that buttons share instead of pressing this one, so only the
            // listeners of that event are called.
            Button::AnyClick()(*button);
            EXPECT_GT(sounds, before) << file->name << " " << button->GetNode()->Path();
            ++buttons;
        }
        shown->DestroyNow();
    }
    // Guards against a pass in which the previews gave few or no buttons to click.
    EXPECT_GT(buttons, 500);
}

}  // namespace
