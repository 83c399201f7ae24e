/*
 * Lets callers ask for a tablet without depending on ScreenUtils' static state.
 */
namespace Corvane.Core;

public interface IDeviceTypeProvider
{
    bool IsTablet();
}
