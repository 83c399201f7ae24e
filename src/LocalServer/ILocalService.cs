namespace Corvane.LocalServer;

/// <summary>Answers in place of one outside server. It is handed its clock and folders, since a listener may call it on any thread.</summary>
public interface ILocalService
{
    /// <summary>Returns the reply to a request. HEAD arrives as GET; the body is dropped afterwards.</summary>
    Reply Answer(ServiceRequest request);
}
