/*
 * Builds the grid at start: for each word in figures, cells are added until AddCell says that the
 * figure has no further motion. Each cell loops one motion and bears its name.
 */
#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/motion/figure/Figure.h"
#include "engine/widgets/Layout.h"

// Fills a grid with each of some figures in every one of its motions.
class ShowcaseMotions : public Component {
    COMPONENT(ShowcaseMotions, Component)

private:
    void OnStart() override {
        for (const std::string& art : Text::Words(figures))
            for (size_t motion = 0; AddCell(art, motion);) ++motion;
    }

    // False when that was the figure's last motion.
    bool AddCell(const std::string& art, size_t motion) {
        // The motion is looked up only after the art is set. A figure without motions makes at(0)
        // throw, so every listed figure needs at least one.
        constexpr float HEIGHT = 100;
        const Ref<Node> node = cell.Instantiate(cells);
        const Ref<Figure> figure = node->GetBelow<Figure>();
        figure->SetArt(art);
        // The layout is refreshed before the size is read for the scale. A figure 250 high is then
        // scaled by 100 / 250 = 0.4.
        Layout::Refresh(figure->OwnNode());
        figure->OwnNode().SetLocalScale(Vec3::All(HEIGHT / figure->OwnNode().size.y));

        const std::vector<FigureAnimation>& motions = figure->Data()->animations;
        figure->Play(0, motions.at(motion).name, true);
        node->GetBelow<Label>()->SetText(motions[motion].name);
        node->SetName(motions[motion].name);
        return motion + 1 < motions.size();
    }

    std::string figures;
    Template cell;
    Ref<Node> cells;
};

DESCRIBE(ShowcaseMotions) {
    FIELD(figures, cell, cells);
}
