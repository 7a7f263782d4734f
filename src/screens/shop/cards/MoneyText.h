#pragma once

#include <string>

// Reading what stores and the product table write about money.
namespace MoneyText {

// "1,180 x2": 1180, and doubled.
int FirstNumber(const std::string& text);
bool IsDouble(const std::string& text);

// A price for `amount` things, as the store writes it, for a hundred of them. Empty when the text holds no number.
std::string ForHundred(const std::string& displayPrice, int amount);

}  // namespace MoneyText
