/*
 * Keeps a table row together with the picture found by its resource name.
 */
#include "ui/widgets/StillImage.h"

#include "engine/draw/Pictures.h"

DESCRIBE(StillImage) {}

void StillImage::ShowImage(TBL::Data::CStillImage row) {
    item = row;
    bg = Pictures::Find(row.ResourceName());
}
