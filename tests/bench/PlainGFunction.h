#pragma once

#include <array>
#include <cmath>
#include <numbers>
#include <vector>

// Calculates the g-function in the simplest way, for each pair of bores. The program's own calculation is compared with
// this one, in time and in results. All lengths are in metres.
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
        // Distances that differ by less than 0.1 m are treated as equal.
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
            const double logTime = -15 + 0.5 * row;
            std::vector<double> response;
            for (const double r : distinct)
                response.push_back(neighbourResponse((r == 0 ? boreRadius : r) / length, logTime));
            double sum = 0;
            for (size_t i = 0; i < count; ++i) {
                sum += ownResponse(boreRadius, length, logTime);
                for (size_t j = 0; j < count; ++j)
                    sum += i == j ? 0 : response[size_t(index[i * count + j])];
            }
            g[size_t(row)] = sum / double(count);
        }
        return g;
    }

    // Returns the effect of a neighbouring bore, as a mean over its length. Integrates over ln(u) by Simpson's rule.
    // `x` is the distance divided by the bore length.
    static double neighbourResponse(double x, double logTime)
    {
        const auto ierf = [](double u) { return u * std::erf(u) - (1 - std::exp(-u * u)) * std::numbers::inv_sqrtpi; };
        const auto integrand = [&](double u) { return std::exp(-x * x * u * u) * (4 * ierf(u) - ierf(2 * u)) / u; };
        // Above `last`, the integrand is too small to matter.
        const double first = std::log(1.5) - logTime / 2, last = std::log(6 / x);
        if (first >= last)
            return 0;
        const int steps = 2 * int(std::ceil((last - first) / 0.1));
        const double step = (last - first) / steps;
        double sum = integrand(std::exp(first)) + integrand(std::exp(last));
        for (int i = 1; i < steps; ++i)
            sum += (i % 2 == 0 ? 2 : 4) * integrand(std::exp(first + i * step));
        return sum * step / 3 / 2;
    }

private:
    static int find(const std::vector<double> &distinct, double distance)
    {
        size_t i = 0;
        while (i < distinct.size() && std::abs(distance - distinct[i]) >= 0.1)
            ++i;
        return int(i);
    }

    static double ownResponse(double radius, double length, double logTime)
    {
        const double time = std::exp(logTime);
        if (time < 0.5)
            return std::log(length / (2 * radius)) + 0.5 * logTime;
        return 0.5 * (-2 - 2 * std::log(radius / length) + 3 * radius / length
                      - 1 / (12 * std::sqrt(3.14159 * time * time * time)));
    }
};
