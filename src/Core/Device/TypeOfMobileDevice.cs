namespace Corvane.Core;

/// <summary>The classes of devices, as flags, so that a variant of a view can name several.</summary>
[Flags]
public enum TypeOfMobileDevice
{
    /// <summary>A phone of a common shape.</summary>
    Phone = 1,

    /// <summary>A short phone.</summary>
    Phone5 = 2,

    /// <summary>A tall phone.</summary>
    PhoneX = 4,

    Tablet = 8,

    All = Phone | Phone5 | PhoneX | Tablet,
}
