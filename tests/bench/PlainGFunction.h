#pragma once

#include <array>
#include <cmath>
#include <vector>

// The g-function with its formulas written out pair by pair: what the kernel is measured against, in time and in
// result. All lengths in metres.
class PlainGFunction
{
public:
    static std::array<double, 41> table(const std::vector<std::array<double, 2>> &bores, double length,
                                        double boreRadius)
    {
        const size_t count = bores.size();
        std::vector<double> distance(count * count);
        for (size_t i = 0; i < count; ++i) {
            for (size_t j = 0; j < count; ++j)
                distance[i * count + j] = std::hypot(bores[i][0] - bores[j][0], bores[i][1] - bores[j][1]);
        }
        // distances less than 0.1 m apart count as the first one seen
        std::vector<double> distinct;
        std::vector<int> index(count * count);
        for (size_t i = 0; i < count; ++i) {
            for (size_t j = i + 1; j < count; ++j) {
                int found = find(distinct, distance[i * count + j]);
                if (found == int(distinct.size()))
                    distinct.push_back(distance[i * count + j]);
                index[i * count + j] = index[j * count + i] = found;
            }
        }

        std::array<double, 41> g{};
        for (int row = 0; row <= 40; ++row) {
            const double logTime = -15 + 0.5 * row, time = std::exp(logTime);
            double sum = 0;
            for (size_t i = 0; i < count; ++i) {
                sum += ownResponse(boreRadius, length, logTime, time);
                for (size_t j = 0; j < count; ++j) {
                    const double own = distance[i * count + j];
                    if (i == j || time <= 9 * own * own / (length * length) * (1 + 1e-9))
                        continue;
                    const double shared = distinct[size_t(index[i * count + j])];
                    const double r = shared == 0 ? boreRadius : shared;
                    if (9 * time * length * length > r * r)
                        sum += neighbourResponse(r, length, logTime, time);
                }
            }
            g[size_t(row)] = sum / double(count);
        }
        return g;
    }

private:
    static int find(const std::vector<double> &distinct, double distance)
    {
        size_t i = 0;
        while (i < distinct.size() && std::abs(distance - distinct[i]) >= 0.1)
            ++i;
        return int(i);
    }

    static double ownResponse(double radius, double length, double logTime, double time)
    {
        if (time < 0.5)
            return std::log(length / (2 * radius)) + 0.5 * logTime;
        return 0.5 * (-2 - 2 * std::log(radius / length) + 3 * radius / length
                      - 1 / (12 * std::sqrt(3.14159 * time * time * time)));
    }

    static double neighbourResponse(double distance, double length, double logTime, double time)
    {
        if (time < 0.5)
            return std::log(length / (2 * distance)) + 0.5 * logTime;
        const double x = distance / length;
        return 2 * std::asinh(1 / x) - std::asinh(2 / x) - 2 * std::sqrt(1 + x * x) + 0.5 * std::sqrt(4 + x * x)
               + 1.5 * x - 1 / (24 * std::sqrt(3.14159 * time * time * time));
    }
};
