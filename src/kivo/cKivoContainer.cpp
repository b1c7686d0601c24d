/*
 * Sets a container's size, passing both measures through Whole first.
 */
#include "cKivoContainer.h"

void cKivoContainer::Resize(double width, double height) {
    mWidth = Whole(width);
    mHeight = Whole(height);
}
