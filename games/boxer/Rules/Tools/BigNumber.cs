/*
 * Keeps an amount as m_number times 1000 to the power of m_units, so that prices and coins can
 * grow without long digits. Changes go through Set or the Number and Units properties, which also
 * save a named number. BalanceUnits then moves large values up to higher units, and FixNumber
 * moves small ones down again. Comparisons rely on that common form and may therefore rewrite how
 * their operands are stored, though not what they are worth.
 */
using System.Globalization;

namespace RazoRadidEnter;

/// <summary>
/// A number of any size as a value and a count of thousands. With a name it is saved at every change. Arithmetic methods change the
/// number itself, operators make a new one.
/// </summary>
public sealed class BigNumber
{
    /// <summary>
    /// Put before the name to form the two keys of a saved number. Changing either text loses what
    /// players have saved.
    /// </summary>
    public const string NUMBER_KEY = "NUMBER_KEY", UNITS_KEY = "UNITS_KEY";

    private const double Thousand = 1000;

    /// <summary>What is so many thousands smaller does not count any more.</summary>
    private const int FarthestUnits = 5;

    private readonly string? str;
    private double m_number;
    private int m_units;

    /// <summary>
    /// Fills the fields directly, so loading writes nothing back. Text that is no finite number
    /// gives _num with no thousands, and a negative saved unit counts as 0.
    /// </summary>
    public BigNumber(string _str, double _num)
    {
        str = _str;
        var saved = LocalSave.GetString(NUMBER_KEY + _str);
        var isSaved = double.TryParse(saved, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && double.IsFinite(number);
        (m_number, m_units) = isSaved ? (number, Math.Max(0, LocalSave.GetInt(UNITS_KEY + _str))) : (_num, 0);
    }

    public BigNumber(double _num) => ResetBigNum(_num);

    /// <summary>
    /// Does not take over the name, so the operators can work on a copy without touching the saved
    /// number.
    /// </summary>
    public BigNumber(BigNumber num) => (m_number, m_units) = (num.m_number, num.m_units);

    public double Number
    {
        get => m_number;
        set
        {
            m_number = value;
            // Written in the invariant culture because the constructor parses it that way,
            // whatever the language of the device.
            if (str != null) LocalSave.SetString(NUMBER_KEY + str, value.ToString("R", CultureInfo.InvariantCulture));
        }
    }

    public int Units
    {
        get => m_units;
        set
        {
            m_units = value;
            if (str != null) LocalSave.SetInt(UNITS_KEY + str, value);
        }
    }

    public static BigNumber operator +(BigNumber a, BigNumber b) => new BigNumber(a).Add(b);

    public static BigNumber operator +(BigNumber a, double b) => new BigNumber(a).Add(b);

    public static BigNumber operator -(BigNumber a, BigNumber b) => new BigNumber(a).Minus(b);

    public static BigNumber operator *(BigNumber a, BigNumber b) => new BigNumber(a).Times(b);

    public static BigNumber operator *(BigNumber a, double b) => new BigNumber(a).Times(b);

    /// <summary>
    /// A plain ratio, with the difference in units multiplied back in: 2000 with unit 1 over 500
    /// with unit 0 is 4 * 1000 = 4000.
    /// </summary>
    public static double operator /(BigNumber a, BigNumber b) => a.m_number / b.m_number * Math.Pow(Thousand, a.m_units - b.m_units);

    public static BigNumber operator /(BigNumber a, float b) => new BigNumber(a).Times(1 / b);

    /// <summary>
    /// IsBiggerThan is also true for equal numbers, so these are ruled out first, to four decimals.
    /// </summary>
    public static bool operator >(BigNumber a, BigNumber b) => !a.ExactEquals(b) && a.IsBiggerThan(b);

    public static bool operator <(BigNumber a, BigNumber b) => b > a;

    public static bool operator >=(BigNumber a, BigNumber b) => a.IsBiggerThan(b);

    public static bool operator <=(BigNumber a, BigNumber b) => b.IsBiggerThan(a);

    /// <summary>Beyond this a value counts by the next thousands.</summary>
    public static double BalanceNum() => 1e6;

    public BigNumber ResetBigNum(double initValue) => SetNumber(initValue);

    public BigNumber SetNumber(double num, int unit = 0) => Set(num, unit).BalanceUnits();

    public BigNumber SetNumber(BigNumber num) => Set(num.m_number, num.m_units);

    /// <summary>Without what stands behind the point.</summary>
    public BigNumber SetIntegerNumber(BigNumber num) => Set(Math.Truncate(num.m_number), num.m_units);

    public BigNumber Add(BigNumber addNumber)
    {
        // The result takes the higher unit, and the other number is scaled down to it: 2000 with
        // unit 1 plus 500000 with unit 0 gives 2000 + 500 = 2500 with unit 1.
        var (large, small) = m_units > addNumber.m_units ? (this, addNumber) : (addNumber, this);
        return Set(large.m_number + small.m_number * Share(large.m_units - small.m_units), large.m_units).BalanceUnits();
    }

    public BigNumber Add(double num) => Set(m_number + num * Share(m_units), m_units).BalanceUnits();

    /// <summary>Never goes below 0.</summary>
    public BigNumber Minus(BigNumber minusNumber)
    {
        // This number must not have the lower unit, or an error is logged and nothing is taken
        // off. CurrencyMgr asks IsBiggerThan beforehand, which brings both into the common form.
        // More than five units apart, the smaller one is ignored.
        var distance = m_units - minusNumber.m_units;
        if (distance < 0) Log.Error("BigNumber Minus Error!!!!!!");
        else if (distance <= FarthestUnits) Number = m_number - minusNumber.m_number * Share(distance);
        if (m_number < 0) Set(0, 0);
        return FixNumber();
    }

    public BigNumber Times(double timesNum)
    {
        Number = m_number * timesNum;
        // Growing can only call for higher units and shrinking for lower ones: 2000 with unit 1
        // times 0.1 is 200, which becomes 200000 with unit 0.
        return timesNum >= 1 ? BalanceUnits() : FixNumber();
    }

    /// <summary>
    /// Units add up like exponents: 3000 and 2000, both with unit 1, give 6000000 with unit 2,
    /// balanced to 6000 with unit 3.
    /// </summary>
    public BigNumber Times(BigNumber timesNum) => Set(m_number * timesNum.m_number, m_units + timesNum.m_units).BalanceUnits();

    /// <summary>
    /// Adds a share of itself: 0.2 makes it a fifth larger.
    /// </summary>
    public BigNumber PerTimes(double timesNum) => Times(1 + timesNum);

    public BigNumber Sqrt()
    {
        // Half of an odd count of thousands is a thousand's root.
        var rest = m_units % 2 == 0 ? 1 : Math.Sqrt(Thousand);
        // For 4000 with unit 1, four million, this is 63.25 * 31.62 = 2000 with unit 0.
        return Set(Math.Sqrt(m_number) * rest, m_units / 2).BalanceUnits().FixNumber();
    }

    /// <summary>Or as big.</summary>
    public bool IsBiggerThan(BigNumber currentBigNumber)
    {
        // Units can be compared first only once both numbers are fixed: 5 with unit 1 becomes 5000
        // with unit 0 and then rightly loses to 6000.
        FixNumber();
        currentBigNumber.FixNumber();
        return m_units != currentBigNumber.m_units ? m_units > currentBigNumber.m_units : m_number >= currentBigNumber.m_number;
    }

    public bool IsBiggerAndNotEquals(BigNumber currentBigNumber) => !currentBigNumber.IsBiggerThan(this);

    /// <summary>As far as one sees it.</summary>
    public bool Equals(BigNumber value) => m_units == value.m_units && Math.Truncate(m_number) == Math.Truncate(value.m_number);

    /// <summary>
    /// Rounding forgives the small errors of double arithmetic, so 0.1 + 0.2 equals 0.3.
    /// </summary>
    public bool ExactEquals(BigNumber value) => m_units == value.m_units && Math.Round(m_number, 4) == Math.Round(value.m_number, 4);

    public override string ToString()
    {
        FixNumber();
        return m_number.ToString("#,0", CultureInfo.InvariantCulture) + GetUnit();
    }

    public string ToRoundString()
    {
        BalanceUnits();
        // Only small amounts keep a decimal: 12.34 shows as 12.3, 1234.5 without one.
        return m_number.ToString(m_units == 0 && m_number < Thousand ? "0.0" : "0", CultureInfo.InvariantCulture) + GetUnit();
    }

    /// <summary>
    /// Three digits hold below 1000, as in 9.88, 98.8 and 988, so a larger value should go through
    /// FixNumberLowerThan1000 beforehand.
    /// </summary>
    public string Get3LengthNum() => m_number.ToString(m_number < 10 ? "#,0.00" : m_number < 100 ? "#,0.0" : "#,0", CultureInfo.InvariantCulture);

    public string To3LengthString() => Get3LengthNum() + GetUnit();

    /// <summary>Stands behind the number for its thousands.</summary>
    public string GetUnit() => m_units < 1 || m_units >= RefUnits.cacheMap.Count ? "" : RefUnits.GetRef(m_units - 1)?.Part ?? "";

    private static double Share(int units) => Math.Pow(Thousand, -units);

    private BigNumber Set(double number, int units)
    {
        Number = number;
        Units = units;
        return this;
    }

    /// <summary>Shortens the value to less than a thousand, for narrow places.</summary>
    public BigNumber FixNumberLowerThan1000()
    {
        while (m_number > Thousand && double.IsFinite(m_number)) Set(m_number / Thousand, m_units + 1);
        return this;
    }

    /// <summary>
    /// Five million becomes 5000 with unit 1, while exactly one million stays. An infinite value
    /// would never shrink, hence the check that ends the loop.
    /// </summary>
    private BigNumber BalanceUnits()
    {
        while (m_number > BalanceNum() && double.IsFinite(m_number)) Set(m_number / Thousand, m_units + 1);
        return this;
    }

    /// <summary>
    /// Stops at unit 0, so 0.5 with unit 2 becomes 500000 with unit 0, and zero ends without units.
    /// </summary>
    private BigNumber FixNumber()
    {
        while (m_number < Thousand && m_units >= 1) Set(m_number * Thousand, m_units - 1);
        return this;
    }
}
