/*
 * Shows a small surface in a window and on paper. One test asks for the tool tip at two points
 * before and after a drag, and the other compares pages painted at different resolutions.
 */
#include "platform/SurfaceMap.h"

#include <QHelpEvent>
#include <QPainter>
#include <QTest>
#include <QToolTip>
#include <gtest/gtest.h>

TEST(SurfaceMap, ThePointerShowsValuesAndTurnsTheMap)
{
    SurfaceMap map;
    map.resize(400, 300);
    SurfaceData data{"", {"X", "Y", "Z"}, -10, 10, 21, std::vector<float>(21 * 21)};
    // In each run of 21 values, the first 10 are low and the other 11 high, so the two halves of
    // the map can be told apart.
    for (size_t i = 0; i < data.z.size(); ++i)
        data.z[i] = i % 21 < 10 ? 0.25f : 0.5f;
    map.setData(data);
    map.show();
    const auto heightAt = [&](QPoint position) {
        QHelpEvent event(QEvent::ToolTip, position, map.mapToGlobal(position));
        QApplication::sendEvent(&map, &event);
        return QToolTip::text().section("z = ", 1);
    };
    EXPECT_EQ(heightAt({150, 160}), "0.250");
    EXPECT_EQ(heightAt({250, 160}), "0.500");
    QTest::mousePress(&map, Qt::LeftButton, {}, {0, 150});
    // The drag turns the map by half, so the two heights change sides.
    QTest::mouseMove(&map, {471, 150});
    EXPECT_EQ(heightAt({150, 160}), "0.500");
    EXPECT_EQ(heightAt({250, 160}), "0.250");
}

TEST(SurfaceMap, IsPrintedAlikeAtEveryResolution)
{
    SurfaceMap map;
    map.resize(400, 300);
    map.setData({"G-Function 3D Map\nBoreholes = 12", {"X", "Y", "Z"}, -10, 10, 2, {0, 0, 1, 1}});
    const auto printed = [&map](int dotsPerInch) {
        QImage page(800, 600, QImage::Format_RGB32);
        // The page keeps its 800 by 600 pixels, and only the stated density changes. Anything
        // sized by the density would make the images differ.
        page.setDotsPerMeterX(int(dotsPerInch / 0.0254));
        page.setDotsPerMeterY(int(dotsPerInch / 0.0254));
        page.fill(Qt::white);
        QPainter painter(&page);
        map.paint(painter, page.rect());
        return page;
    };
    const QImage page = printed(96);
    EXPECT_TRUE(page == printed(1200));
    // Two blank pages would be equal too.
    EXPECT_NE(page.pixelColor(page.rect().center()), QColor(Qt::white));
}
