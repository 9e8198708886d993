/*
 * Lets records of the design data report their mistakes to a validator. A record's Validate calls
 * the check extensions, which reduce each rule to a boolean and hand it to Require, the only one
 * that calls Error. The checks return nothing, so a record can't branch on their outcome.
 */
using Shared.Assets;

namespace Shared.Models;

/// <summary>A record of the design data that checks itself for mistakes.</summary>
public interface IValidateModel
{
    void Validate(IModelValidator validator);
}

/// <summary>Collects mistakes in the design data.</summary>
public interface IModelValidator
{
    /// <summary>
    /// Only the IsNull checks pass the offending value; the others pass null, and the comparisons
    /// write it into the reason instead.
    /// </summary>
    void Error(object? value, string propertyName, string reason, string? message);
    string? GetText(TextId textId);
}

/// <summary>The checks that records use. A check is skipped when its precondition is false.</summary>
public static class ModelValidatorExtension
{
    extension(IModelValidator validator)
    {
        public void IsNull(object? value, string propertyName, string? message = null, bool precondition = true) =>
            validator.Require(value is null, value, propertyName, "Property must be null.", message, precondition);

        // A ModelRef is a struct and never null once boxed, so this overload tests whether its
        // record is found. The lookup runs even if the precondition is false.
        public void IsNull<T>(ModelRef<T> value, string propertyName,
            string? message = null, bool precondition = true) where T : class, Model =>
            validator.Require(!value.TryGetValue(out _), value, propertyName, "Property must be null.", message, precondition);

        public void NotNull(object? value, string propertyName, string? message = null, bool precondition = true) =>
            validator.Require(value is not null, null, propertyName, "Property must not be null.", message, precondition);

        public void NotNull<T>(ModelRef<T> value, string propertyName,
            string? message = null, bool precondition = true) where T : class, Model =>
            validator.Require(value.TryGetValue(out _), null, propertyName, "Property must not be null.", message, precondition);

        public void IsTrue(bool value, string propertyName, string? message = null, bool precondition = true) =>
            validator.Require(value, null, propertyName, "Property must be true.", message, precondition);

        // Null counts as empty. Any() starts enumerating the sequence, so a lazy one does work
        // here.
        public void NotEmpty<T>(IEnumerable<T>? value, string propertyName, string? message = null, bool precondition = true) =>
            validator.Require(value?.Any() == true, null, propertyName, "Property must not be empty.", message, precondition);

        // Strict: 5 against 5 compares as 0 and is reported. CompareTo runs before the
        // precondition is looked at, so value must not be null even when the check is to be
        // skipped.
        public void IsGreater<T>(T value, T other, string propertyName,
            string? message = null, bool precondition = true) where T : IComparable<T> =>
            validator.Require(value.CompareTo(other) > 0, null, propertyName,
                $"Property ({value}) must be greater than {other}.", message, precondition);

        public void IsLess<T>(T value, T other, string propertyName,
            string? message = null, bool precondition = true) where T : IComparable<T> =>
            validator.Require(value.CompareTo(other) < 0, null, propertyName,
                $"Property ({value}) must be less than {other}.", message, precondition);

        // Equality means that CompareTo returns 0; Equals isn't consulted.
        public void IsEqual<T>(T value, T other, string propertyName,
            string? message = null, bool precondition = true) where T : IComparable<T> =>
            validator.Require(value.CompareTo(other) == 0, null, propertyName,
                $"Property ({value}) must be equal to {other}.", message, precondition);

        // Receives results that are already computed: a false precondition suppresses the report,
        // not the evaluation of the arguments.
        private void Require(bool met, object? value, string propertyName, string reason, string? message, bool precondition)
        {
            if (precondition && !met) validator.Error(value, propertyName, reason, message);
        }
    }
}
