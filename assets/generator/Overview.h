#pragma once

#include "Table.h"

/// Draws the pictures whose name or table contains one of the words side by side, with their names and sizes.
/// The word "shapes" stands for the shapes that all tables share.
void saveOverview(const Tables& tables, const std::vector<std::string>& words, const std::string& file);
